#include "scenes/characters/NvCharacterIcon.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/CharacterDefinitions.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/characters/CharacterSorting.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "shell/util/Utility.hpp"
#include "shell/widgets/ShowPicture.hpp"

#include <algorithm>

void RankField::Show(std::int32_t rank) const {
    constexpr float SIZE = 40, SMALL = 0.7f; // of a star, and a small one's part of it
    const auto big = float(rank / 3) * SIZE, small = float(rank % 3) * SIZE;
    const auto show = [](Image& stars, float width, float place) {
        stars.GetTransform().sizeDelta = {width, SIZE};
        stars.GetTransform().anchoredPosition.x = place;
    };
    show(*star_, big, -small * SMALL / 2);
    show(*star_mini_, small, big / 2);
    star_mini_->GetTransform().localScale = {SMALL, SMALL, 1};
}

void NvCharacterIcon::MadeUp() {
    for (const Ref<TextExpansion>& text : {Status.lable_, Status.number_})
        text->GetGameObject().SetParent(Status.ground_->GetGameObject());
}

void NvCharacterIcon::Setting(std::int32_t id, std::int32_t rank, std::int32_t boostCount, bool isUser, bool isEnemy) {
    SetActive(id >= 0);
    if (id < 0)
        return;
    unit = isUser ? Player().unit.GetUnit(id) : nullptr;
    if (unit) {
        rank = CharacterParameterGenerator::GetRank(unit.get());
        boostCount = std::int32_t(unit->boost.size()) - 1;
    }
    const auto property = ExpectRow<character_property_master>(id, "no character {0}");
    const auto spec = ExpectRow<character_spec_master_novir>(id, "no character {0}");
    Show(id, CharacterFunction::ChangeAttribute(property->character_attribute_id, rank), rank, boostCount);
    ShowSkills(
        {spec->charge_skill_a_attribute_id, spec->charge_skill_b_attribute_id, spec->charge_skill_c_attribute_id});
    if (SpecialIcon)
        SpecialIcon->alpha = !isEnemy && RankEventFunction::IsSpecial(id) ? 1 : 0;
}

void NvCharacterIcon::Setting(const story_character_master& storyCharacter, bool isStray) {
    unit = nullptr;
    const auto fighter = CharacterMasterProxy::OfStory(storyCharacter.story_character_id);
    Show(storyCharacter.base_character_id, fighter.character_attribute_id(), storyCharacter.story_character_star,
         storyCharacter.story_character_class, isStray);
    ShowSkills({fighter.GetChargeSkillAttributeId(CosmoType::A), fighter.GetChargeSkillAttributeId(CosmoType::B),
                fighter.GetChargeSkillAttributeId(CosmoType::C)});
}

void NvCharacterIcon::Show(std::int32_t id, std::int32_t attribute, std::int32_t rank, std::int32_t classIndex,
                           bool isStray) {
    Status.ground_->GetGameObject().SetActive(false);
    ViewHide(false);
    const CommonHolder& holder = *AssetHolderRoot::Instance()->commonHolder;
    const CharacterIconSpriteData sprites = holder.GetCharacterIconData();
    CharacterIcon->sprite = holder.GetCharacterIconSprite(id, isStray);
    Ground->sprite = sprites.GetAttributeData(attribute).ground;
    AttributeIcon->sprite = sprites.GetAttributeData(attribute).sprite;
    PlusMark->SetActive(CharacterAttribute::IsPlus(attribute));
    Frame->sprite = sprites.GetFrameSprite(classIndex);
    ViewRank(rank);
}

void NvCharacterIcon::ShowSkills(const std::array<std::int32_t, 3>& attributes) {
    for (std::size_t i = 0; i < SkillIcon.size(); i++)
        ShowPicture(*SkillIcon[i], AssetHolderRoot::Instance()->commonHolder->GetAttributePltSprite(attributes[i]));
}

void NvCharacterIcon::ShowStatus(const std::string& label, std::int64_t number) {
    Status.ground_->GetGameObject().SetActive(true);
    Status.lable_->SetText(label);
    Status.number_->SetText(Utility::NumberText(number));
}

void NvCharacterIcon::ViewLevel(std::int32_t level, bool isUser) {
    ShowStatus(Localized("PRM_0806"), unit && isUser ? unit->level : level);
}

void NvCharacterIcon::ViewParameter() {
    if (unit)
        ViewParameter(CharacterParameterGenerator::Parameter(unit->id));
    else
        ViewHide(true);
}

void NvCharacterIcon::ViewParameter(const SCharacterParameter& parameter) {
    using Key = CharacterSorting::SortingCondition;
    static const std::map<Key, SCharacterParameter::Status> VALUES{{Key::Combat, &SCharacterParameter::total_power},
                                                                   {Key::Health, &SCharacterParameter::health},
                                                                   {Key::HitAttack, &SCharacterParameter::strike_atk},
                                                                   {Key::SpiritAttack, &SCharacterParameter::shot_atk},
                                                                   {Key::HitDefence, &SCharacterParameter::strike_def},
                                                                   {Key::SpiritDefence, &SCharacterParameter::shot_def},
                                                                   {Key::Luck, &SCharacterParameter::luck},
                                                                   {Key::Dodge, &SCharacterParameter::dodge}};
    if (!unit)
        return ViewHide(true);
    const auto key = Key(Saves().party.SortType());
    const auto value = VALUES.find(key);
    if (value != VALUES.end())
        ShowStatus("", parameter.*value->second);
    else if (key == Key::FriendPoint)
        ShowStatus("", unit->friendshipPoint);
    else
        ViewLevel(unit->level, true);
}

void NvCharacterIcon::ViewHide(bool isHide) {
    DiableImg->SetEnabled(isHide);
}

void NvCharacterIcon::SetActive(bool isActive) {
    GetGameObject().SetActive(isActive);
}

void NvCharacterIcon::Dispose() {
    CharacterIcon->sprite.clear();
}
