#include "scenes/equipment/EquipEffects.hpp"

#include "data/master/ExpectRow.hpp"
#include "data/texts/Inks.hpp"
#include "data/texts/NumberedText.hpp"

void EquipEffect::Setting(const std::string& name, const std::string& text, bool isThere) {
    constexpr float LOCKED_ALPHA = 0.7f;
    title->SetText(name);
    detail->SetText(text);
    for (const Ref<TextExpansion>& shown : {title, detail})
        shown->color.a = isThere ? 1 : LOCKED_ALPHA;
}

void EquipEffects::Setting(const EquipFunction::EquipItem& item, bool isKept) {
    for (std::size_t i = 0; i < Ability.size(); i++) {
        const bool isThere = i < item.ability.size() &&
                             ability_master::GetData(item.ability[i].ability_id); // it may have left the tables
        Ability[i]->Setting(NumberedText("EQM_{0:D4}", 4005 + std::int32_t(i)),
                            isThere ? EquipFunction::GetAbilityEffectListText(item.ability[i].ability_id,
                                                                              item.ability[i].ability_effect_param,
                                                                              nullptr, isKept)
                                    : Localized("EQM_4008"),
                            isThere);
    }
    const auto set = set_effect_master::GetData(EquipFunction::GetEquipData(item.equipId)->set_id);
    if (!set)
        return SetEffect->Setting("", Localized("EQM_4010"), false);
    const auto ability = ExpectRow<ability_master>(set->set_ability_id, "想定外のアビリティID : {0}");
    const std::string text =
        EquipFunction::GetSkillDetail(Format("SED_{0:D4}", {ability->ability_detail_id}), set->set_ability_id);
    SetEffect->Setting(NumberedText("SEN_{0:D4}", ability->ability_name_id),
                       isKept ? text : InColor(WordInks::MISSING, text), true);
}
