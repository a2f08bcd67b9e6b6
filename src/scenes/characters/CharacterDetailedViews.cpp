#include "scenes/characters/CharacterDetailedViews.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "data/MasterDataManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/loading/Scenes.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/boards/SoulBoostBoard.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

bool HasExperienceItem() {
    return std::ranges::any_of(item_charaexp_material::data(), [](const item_charaexp_material& row) {
        return ItemParameter::GetItemNum(master::ItemCategory::EXP, row.item_id) > 0;
    });
}

/// A panel of its newest board is in reach, and the player can pay it.
bool CanBoost(const CharacterMasterProxy::UnitInfo& unit) {
    const auto spec = character_spec_master_novir::GetData(unit.id);
    if (!spec || unit.boost.empty())
        return false;
    for (std::int32_t panel = 1; panel < CharacterMasterProxy::BoostInfo::PANEL_COUNT; panel++)
        if (SoulBoostPanelSerch::Start(panel, {}, unit.boost.back()) == SoulBoostPanelSerch::PanelType::Active &&
            BoostFunction::IsCost(spec->boost_param_master_id, std::int32_t(unit.boost.size()), {panel}))
            return true;
    return false;
}

std::int32_t PreviewValue(const std::string& name) {
    return MasterDataManager::SettingNumber("pickchar_view_" + name);
}

}

void CharacterIntroduction::Setting(const CharacterMasterProxy& character, std::int32_t clothes) {
    shown = character;
    const CommonHolder& common = *AssetHolderRoot::Instance()->commonHolder;
    CharaName->SetText(character.card_name());
    Kind->SetText(CharacterFunction::GetAttributeName(character.character_attribute_id()) + " · " +
                  CharacterFunction::GetBattleStyleName(character.character_battlestyle()));
    combat_power->SetText(CharacterDetailFunction::WithGain(character.unit_parameter().total_power, clothes));
    AttributeImg->sprite = common.GetAttributePltSprite(character.character_attribute_id());
    rarity->SetWord(CharacterDetailFunction::GetRarityWord(character.property()));
    for (std::size_t i = 0; i < skillButtons.size(); i++) {
        const auto skill = CosmoType(i);
        skillButtons[i]->GetGameObject().SetActive(character.GetChargeSkillId(skill) >= 0);
        skillButtons[i]->image->sprite =
            common.GetSkillSprite(character.model_id(), skill, character.GetChargeSkillAttributeId(skill));
    }
    BoostBadge->SetActive(RankEventFunction::IsSpecial(character.character_id()));
    for (int first = 0; first < int(skillButtons.size()); first++)
        if (character.GetChargeSkillId(CosmoType(first)) >= 0)
            return Explain(first);
}

void CharacterIntroduction::Explain(int skill) {
    explained = skill;
    const auto cosmo = CosmoType(skill);
    const auto spec = CharacterFunction::GetSkillSpec(shown->GetChargeSkillId(cosmo));
    const auto levels = CharacterFunction::GetSkillLevelData(*spec);
    SkillName->SetText(shown->GetChargeSkillString(cosmo, false));
    SkillDetail->SetText(CharacterFunction::GetSkillDetail(
        "CSD", *spec, CharacterFunction::GetSkillLevelTable(shown->GetChargeSkillLevel(cosmo), levels->table), 1));
    chosen->GetTransform().anchoredPosition = skillButtons[std::size_t(skill)]->GetTransform().anchoredPosition;
}

void CharacterDetailedNomal::Setting(const CharacterMasterProxy& character, bool isItemCost) {
    const std::int32_t id = character.character_id();
    const auto unit = Player().unit.GetUnit(id);
    const CharacterDetailFunction::Progress letters =
        CharacterDetailFunction::GetShardData(id, Player().item.ShardCount(id));
    skills = SkillData::AllOf(character);
    soul_num->SetText(letters.Text());
    soul_gage->SetGageValue(letters.ratio);
    soul_icon.Show(character.rank());
    noStars->SetActive(character.rank() == 0);
    soul_button->GetGameObject().SetActive(isItemCost && character.rank() < CharacterParameterGenerator::RANK_MAX - 1);
    owned->SetActive(unit != nullptr);
    unowned->SetActive(!unit);
    if (unit)
        ShowGrowth(*unit, character);
}

CharacterMasterProxy CharacterDetailedNomal::Present(std::int32_t characterId) {
    if (const auto unit = Player().unit.GetUnit(characterId))
        return CharacterMasterProxy(*unit);
    return {characterId, -1, {.boostSkills = {{.boardId = 1}}}};
}

void CharacterDetailedNomal::ShowGrowth(const CharacterMasterProxy::UnitInfo& unit,
                                        const CharacterMasterProxy& character) {
    const std::int32_t levelMax = character.unit_parameter().level_max;
    chara_lv->SetText(Utility::NumberText(character.level()));
    chara_max_lv->SetText("/" + Utility::NumberText(levelMax));
    exp_gage->SetGageValue(CharacterDetailFunction::GetLevelData(unit.id, unit.exp, levelMax).ratio);
    level.mark->SetActive(character.level() < levelMax && HasExperienceItem());
    skill.mark->SetActive(std::ranges::any_of(skills, &SkillData::levelup_active));
    equipment.mark->SetActive(false);
    kite.mark->SetActive(CanBoost(unit));
}

void CharacterDetailedPickUp::Setting(const CharacterMasterProxy& character, bool isNew, int page, int pages) {
    chara_lv->SetText(Utility::NumberText(std::min(character.level(), character.unit_parameter().level_max)));
    soul_icon.Show(character.rank());
    newImage->SetActive(isNew);
    dotPagenation->Setup(page, pages);
}

CharacterMasterProxy CharacterDetailedPickUp::Preview(std::int32_t characterId) {
    constexpr std::uint64_t ALL_PANELS = ~std::uint64_t(0) >> 1;
    CharacterMasterProxy::Growth growth{
        .level = PreviewValue("level"),
        .rank = PreviewValue("rank"),
        .chargeLevel = {PreviewValue("charge_skill_a"), PreviewValue("charge_skill_b"), PreviewValue("charge_skill_c")},
        .passiveLevel = {PreviewValue("passive_skill_1"), PreviewValue("passive_skill_2"),
                         PreviewValue("passive_skill_3")},
        .teamSkillLevel = PreviewValue("team_effect")};
    const auto spec = character_spec_master_novir::GetData(characterId);
    const auto classes = BoostFunction::GetClassupData(spec->boost_class_up_master_id);
    for (std::int32_t i = 1; i <= PreviewValue("class"); i++)
        if (const auto* const reached = BoostFunction::GetClassupTable(i, *classes, false))
            growth.boostSkills.push_back({reached->boost_panel_master_id, ALL_PANELS});
    return {characterId, -1, growth};
}
