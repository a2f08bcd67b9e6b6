#include "scenes/rewards/GetOrRankUp.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/NumberedText.hpp"
#include "graphics/illustration/Painting.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

namespace {

constexpr std::int32_t LEAP = 9;

using Opening = CharacterFunction::Opening;

bool Opens(std::int32_t rank, Opening opening) {
    return rank == CharacterFunction::RankFor(opening);
}

}

void GetOrRankUp::SetupGet(std::int32_t charaId) {
    characterId = charaId;
    hasJoined = true;
    SetupName();
    newMark->SetActive(true);
    rarity->SetWord(CharacterDetailFunction::GetRarityWord(*CharacterParameterGenerator::Property(charaId)));
    rank.top->SetActive(false);
}

void GetOrRankUp::SetupRankUp(std::int32_t charaId, std::int32_t beforeRank, std::int32_t afterRank) {
    characterId = charaId;
    hasJoined = false;
    SetupName();
    newMark->SetActive(false);
    rarity->SetWord("");
    rank.top->SetActive(true);
    rank.beforeRankText->SetText(std::to_string(beforeRank));
    rank.afterRankText->SetText(std::to_string(afterRank));
    const bool isNews = ShowSkill(charaId, afterRank) || ShowElement(afterRank);
    rank.news->SetActive(isNews);
    rank.values->SetActive(!isNews);
    rank.leap->SetActive(afterRank == LEAP);
    if (!isNews)
        ShowValues(charaId, beforeRank, afterRank);
}

void GetOrRankUp::SetupName() {
    constexpr int SHINES_FROM = 8; // of rarity
    const auto character = CharacterParameterGenerator::Property(characterId);
    shine->SetActive(character->character_rarity >= SHINES_FROM);
    const std::string model = CharacterParameterGenerator::GetModelName(character->character_asset_name);
    nameText->SetText(NumberedText("MDL_{0:D4}", CharacterParameterGenerator::GetModelId(model)));
}

/// The second or third passive skill opens.
bool GetOrRankUp::ShowSkill(std::int32_t charaId, std::int32_t newRank) {
    const bool isSecond = Opens(newRank, Opening::SecondPassive);
    const auto spec = character_spec_master_novir::GetData(charaId);
    if ((!isSecond && !Opens(newRank, Opening::ThirdPassive)) || !spec)
        return false;
    const std::int32_t id = isSecond ? spec->passive_skill_id2 : spec->passive_skill_id3;
    if (id < 0)
        return false;
    const auto skill = CharacterFunction::GetSkillSpec(id);
    const auto levels = CharacterFunction::GetSkillLevelData(id);
    rank.newsText->UpdateLocalize(isSecond ? "CRR_0003" : "CRR_0004");
    rank.skillNameText->SetText(CharacterFunction::GetSkillName("PSN", skill->skill_ability_id));
    rank.skillDetailText->SetText(
        CharacterFunction::GetSkillDetail("PSD", *skill, CharacterFunction::GetSkillLevelTable(1, levels->table), 0));
    return true;
}

/// The element of the skills, or of the character itself, takes its stronger form.
bool GetOrRankUp::ShowElement(std::int32_t newRank) {
    const bool isOfSkills = Opens(newRank, Opening::SkillElements);
    if (!isOfSkills && !Opens(newRank, Opening::OwnElement))
        return false;
    rank.newsText->UpdateLocalize(isOfSkills ? "CRR_0005" : "CRR_0006");
    rank.skillNameText->SetText("");
    rank.skillDetailText->SetText("");
    return true;
}

/// Those of the player's character, as if nothing but the rank had changed.
void GetOrRankUp::ShowValues(std::int32_t charaId, std::int32_t beforeRank, std::int32_t afterRank) {
    const auto unit = Player().unit.GetUnit(charaId);
    rank.values->SetActive(unit != nullptr);
    if (!unit)
        return;
    const auto valuesAt = [&unit](std::int32_t shownRank) {
        return CharacterParameterGenerator::Parameter(
            Mirror::UserUnit::ViewParameter{.id = unit->id,
                                            .level = CharacterParameterGenerator::GetLevel(unit.get()),
                                            .rank = shownRank,
                                            .boostSkills = unit->boost,
                                            .chageSkillLv = unit->chargeLevel,
                                            .passiveSkillLV = unit->passiveLevel,
                                            .teamSkillLv = unit->teamSkillLevel});
    };
    const SCharacterParameter before = valuesAt(beforeRank), after = valuesAt(afterRank);
    for (std::size_t i = 0; i < rank.beforeParamTexts.size(); i++) {
        const SCharacterParameter::Status status = SCharacterParameter::BASIC_STATUS[i];
        rank.beforeParamTexts[i]->SetText(Utility::NumberText(before.*status));
        rank.afterParamTexts[i]->SetText(Utility::NumberText(after.*status));
    }
}

Routine GetOrRankUp::Load() {
    GeneralRoot::Instance()->GetAndroidBackButton()->NonBackKeyTextEnabled();
    co_yield card->Show(characterId, AssetHolderRoot::Instance()->characterDetailedHolder);
    if (const Ref<CharDetailsAnimation>& illustration = card->Illustration())
        illustration->ImageCastEnabled(false); // taps lead on
    card->SetLoop(Saves().common.GetScreen().isCardCharaAnimePlay_);
    if (hasJoined)
        co_yield card->LoadVoice();
    co_yield Painting(card->GetGameObject(), 2);
}

void GetOrRankUp::OnSkip() {
    Agree();
    CloseScene(this);
}

void GetOrRankUp::DoneStart() {
    DialogBase::DoneStart();
    if (hasJoined)
        card->Speak();
    else
        GeneralRoot::Instance()->PlaySe(SystemSound::sys_chara_get);
}

void GetOrRankUp::Dispose() {
    AssetHolderRoot::Instance()->characterDetailedHolder->DisposeAll(true);
    DialogBase::Dispose();
}
