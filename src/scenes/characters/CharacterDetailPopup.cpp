#include "scenes/characters/CharacterDetailPopup.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/master/ArtsGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/AddPart.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/characters/NvUnitInfo.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "scenes/characters/CharacterDetailedViews.hpp"
#include "scenes/characters/CharacterModelViewer.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

namespace {

void Show(TextExpansion& now, TextExpansion& next, CommonGage& gage,
          const CharacterDetailFunction::Progress& progress) {
    now.SetText(progress.now);
    next.SetText(progress.OfNext());
    gage.SetGageValue(progress.ratio);
}

}

void CharacterDetailPopup::Open(std::int32_t characterId) {
    if (characterId < 0)
        return;
    OpenDialog<CharacterDetailPopup>([characterId](CharacterDetailPopup& popup) {
        const CharacterMasterProxy::UnitInfo unit = NvUnitInfo(characterId).info();
        popup.Setting(CharacterDetailedNomal::Present(characterId),
                      {unit.exp, unit.ShardCount(), unit.friendshipPoint, unit.friendshipLap,
                       CharacterDetailFunction::ClothesOf(characterId)});
    });
}

void CharacterDetailPopup::Setting(const CharacterMasterProxy& character, const Growth& growth) {
    shownCharacter = character.character_id();
    CardId->SetText(character.property().character_card_number);
    CharacterName->SetText(character.card_name());
    rarity->SetWord(CharacterDetailFunction::GetRarityWord(character.property()));
    SetupStatus(character, growth);
    for (std::size_t i = 0; i < ChargeTab.charge.size(); i++)
        ChargeTab.charge[i]->Setting(character, CosmoType(i));
    SetupSkillTab(character);
    TabButtons->Setup(0);
    OnTabChangeEvent(0);
}

void CharacterDetailPopup::ShowModel() {
    OpenDialog<CharacterModelViewer>([id = shownCharacter](CharacterModelViewer& viewer) { viewer.Setting(id); });
}

void CharacterDetailPopup::OnTabChangeEvent(int index) {
    Scroll->SetNormalizedPosition(Axis::Vertical, 1);
    StatusTab.main->SetActive(index == 0);
    ChargeTab.main->SetActive(index == 1);
    SkillTab.main->SetActive(index == 2);
}

void CharacterDetailPopup::SetupStatus(const CharacterMasterProxy& character, const Growth& growth) {
    const StatusView& view = StatusTab;
    const SCharacterParameter& worth = character.unit_parameter();
    const character_property_master& property = character.property();
    const std::int32_t id = character.character_id();
    view.portrait->Setting(id, character.rank(), std::int32_t(character.boostSkills().size()) - 1, false, true);
    view.class_name->SetText(BoostFunction::GetClassName(std::int32_t(character.boostSkills().size())));
    view.chara_lv->SetText(Utility::NumberText(character.level()));
    view.chara_max_lv->SetText("/" + Utility::NumberText(worth.level_max));
    Show(*view.chara_exp, *view.chara_max_exp, *view.exp_gage,
         CharacterDetailFunction::GetLevelData(id, growth.exp, worth.level_max));
    view.soul_icon.Show(character.rank());
    Show(*view.soul_num, *view.soul_max_num, *view.soul_gage,
         growth.shard ? CharacterDetailFunction::GetShardData(id, *growth.shard) : CharacterDetailFunction::Progress());

    const auto friendship =
        CharacterParameterGenerator::GetFriendshipPointData(id, growth.friendLap, growth.friendPoint, false);
    view.friend_lv->SetText(std::to_string(friendship ? friendship->friendship_level : 0));
    view.friend_max_lv->SetText("/10");
    Show(*view.friend_point, *view.firned_max_point, *view.friend_gage,
         CharacterDetailFunction::GetFriendshipData(id, growth.friendLap, growth.friendPoint));

    view.attribute->SetText(CharacterFunction::GetAttributeName(character.character_attribute_id()));
    view.attributeIcon->sprite =
        AssetHolderRoot::Instance()->commonHolder->GetAttributePltSprite(character.character_attribute_id());
    view.battle_style->SetText(CharacterFunction::GetBattleStyleName(character.character_battlestyle()));
    view.styleIcon->sprite = StyleImg.at(std::size_t(character.character_battlestyle()));
    using Worth = SCharacterParameter;
    const std::pair<const Ref<TextExpansion>&, Worth::Status> values[]{{view.power, &Worth::total_power},
                                                                       {view.helth, &Worth::health},
                                                                       {view.strike_atk, &Worth::strike_atk},
                                                                       {view.shot_atk, &Worth::shot_atk},
                                                                       {view.strike_def, &Worth::strike_def},
                                                                       {view.shot_def, &Worth::shot_def},
                                                                       {view.luck, &Worth::luck},
                                                                       {view.doge, &Worth::dodge}};
    for (const auto& [text, value] : values)
        text->SetText(CharacterDetailFunction::WithGain(worth.*value, growth.clothes.*value));

    std::vector<std::string> cosmos;
    const std::array ids = character.CosmoIds();
    for (const cosmo_master& cosmo : cosmo_master::data())
        cosmos.insert(cosmos.end(), std::size_t(std::ranges::count(ids, cosmo.cosmo_id)),
                      CosmoImg.at(std::size_t(cosmo.Type())));
    for (std::size_t i = 0; i < view.cosmo_img.size(); i++) {
        view.cosmo_img[i]->GetGameObject().SetActive(i < cosmos.size());
        view.cosmo_img[i]->sprite = i < cosmos.size() ? cosmos[i] : "";
    }

    std::string groups;
    for (const std::int32_t scene :
         {property.character_scene1_id, property.character_scene2_id, property.character_scene3_id})
        if (scene >= 0)
            AddPart(groups, " · ", CharacterFunction::GetCharacterGroupName(scene));
    view.tag->SetText(groups);
    constexpr int POSITIONS = 5, GENDERS = 3;
    const std::int32_t position = property.character_organization;
    view.affiliation->SetText(position >= 0 && position < POSITIONS ? NumberedText("PRM_040{0}", position + 1) : "");
    const std::int32_t gender = property.character_gender;
    view.gender->SetText(NumberedText("PRM_060{0}", gender >= 0 && gender < GENDERS ? gender + 1 : GENDERS + 1));
}

/// Skills that the character hasn't learned yet are told, too.
void CharacterDetailPopup::SetupSkillTab(const CharacterMasterProxy& character) {
    const auto spec = character_spec_master_novir::GetData(character.character_id());
    const std::array skills{spec->passive_skill_id1, spec->passive_skill_id2, spec->passive_skill_id3};
    using Opening = CharacterFunction::Opening;
    for (std::size_t i = 0; i < skills.size(); i++)
        if (const std::int32_t level = character.passive_skill_level(int(i) + 1); level > 0 || i == 0)
            SkillTab.passive_base[i]->Setting(skills[i], level, true);
        else
            SkillTab.passive_base[i]->Settinglock(
                skills[i], CharacterFunction::RankFor(i == 1 ? Opening::SecondPassive : Opening::ThirdPassive));
    SkillTab.team_base->Setting(character.team_skill_id(), character.team_skill_level(), false);
}
