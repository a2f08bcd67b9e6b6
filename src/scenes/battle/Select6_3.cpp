#include "scenes/battle/Select6_3.hpp"

#include "data/ItemCategory.hpp"
#include "data/ItemParameter.hpp"
#include "data/MasterDataManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/characters/CharacterFunction.hpp"
#include "scenes/online/OnlineFunction.hpp"
#include "scenes/startup/TutorialFunction.hpp"
#include "scenes/story/StoryFunction.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/TimeFunction.hpp"

#include <algorithm>

namespace {

constexpr int SELECT_SOUND = 12, RELEASE_SOUND = 14;

std::string Localized(const std::string& id) {
    return LanguageMasterData::GetLocalizeText(id);
}

void ShowNotice(std::string text, bool isWarning) {
    OpenDialog<CommonDialog>([text = std::move(text), isWarning](CommonDialog& dialog) {
        if (isWarning)
            dialog.SetWarining();
        dialog.SetupNotice(text, {});
    });
}

void ShowCosmos(const std::array<Ref<TextExpansion>, 3>& texts, const Mirror::Party::CosmoCount& counts) {
    constexpr std::array BASES{"cosmo_base_num_a", "cosmo_base_num_b", "cosmo_base_num_c"};
    for (std::size_t i = 0; i < texts.size(); i++)
        texts[i]->SetText(std::to_string(counts[i] + std::atoi(MasterDataManager::CommonSetting(BASES[i]).c_str())));
}

}

void Select6_3::Setup(std::int32_t newStoryMasterId, std::int32_t newPartyIndex, bool newIsPlayDemo) {
    storyMasterId = newStoryMasterId;
    partyIndex = newPartyIndex;
    isPlayDemo = newIsPlayDemo;
}

void Select6_3::BeforeLoad(Callback loadEvent) {
    cutin->Hide();
    battleName->SetText(StoryFunction::GetBattleName(storyMasterId));
    conditionButton->GetGameObject().SetActive(StoryFunction::ExistsSortieCondition(storyMasterId));
    ShowEnemies();
    ShowParty();
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void Select6_3::ShowEnemies() {
    const auto battle = story_master::GetData(storyMasterId);
    const std::int32_t power = battle ? battle->display_difficulty_type : 0;
    recommendTotalPowerText->SetText(power < 1 ? Localized("STR_6017") : Format("{0:#,0}", {power}));
    consumptionStamina->SetText(std::to_string(battle ? battle->consumption_stamina : 0));
    const auto rows = StoryFunction::GetEnemyDatas(storyMasterId, true);
    std::vector<std::optional<CharacterMasterProxy>> proxies;
    for (std::size_t i = 0; i < enemies.size(); i++) {
        enemies[i]->GetGameObject().SetActive(i < rows.size());
        if (i >= rows.size())
            continue;
        enemies[i]->Setting(*rows[i]);
        proxies.push_back(CharacterMasterProxy::OfStory(rows[i]->story_character_id));
    }
    ShowCosmos(enemyCosmoTexts, OnlineFunction::GetCosmos(proxies));
}

void Select6_3::ShowParty() {
    const auto& parties = UserDataRoot::Instance()->userData->party.partyInfo;
    Mirror::Party::PartyInfo info =
        parties.empty() ? Mirror::Party::PartyInfo({}) : parties.at(std::size_t(partyIndex));
    info.Initialize();
    totalPower->SetText(Format("{0:#,0}", {info.power}));
    ShowCosmos(cosmos, info.cosmoCount);
    charaArray.assign(info.characters.size(), std::nullopt);
    for (std::size_t slot = 0; slot < party.size(); slot++) {
        const std::int32_t id = info.characters[slot].characterId;
        charaArray[slot] = id < 0 ? std::nullopt : StoryFunction::GetCharacterMasterProxy(partyIndex, id);
        party[slot]->Setting(id, true);
        party[slot]->SetHide(std::ranges::count(selected, std::int32_t(slot)) > 0);
        party[slot]->Click(Bound(this, [this, slot] { Select(int(slot)); }));
        if (charaArray[slot])
            party[slot]->ViewLevel(charaArray[slot]->level());
    }
    for (std::size_t place = 0; place < SELECT_NUM; place++) {
        chosen[place]->Click(Bound(this, [this, place] { Release(place); }));
        chosen[place]->GetGameObject().SetActive(selected[place] >= 0);
    }
}

void Select6_3::Select(int slot) {
    const auto free = std::ranges::find_if(selected, [](std::int32_t one) { return one < 0; });
    const auto& chara = charaArray[std::size_t(slot)];
    if (!chara || free == selected.end() || std::ranges::count(selected, slot) > 0)
        return;
    *free = slot;
    const Ref<NvCharacterTapIcon> card = chosen[std::size_t(free - selected.begin())];
    card->GetGameObject().SetActive(true);
    card->Setting(chara->character_id(), true);
    card->ViewLevel(chara->level());
    party[std::size_t(slot)]->SetHide(true);
    GeneralRoot::Instance()->PlaySe(SELECT_SOUND);
}

void Select6_3::Release(std::size_t place) {
    if (selected[place] < 0)
        return;
    party[std::size_t(selected[place])]->SetHide(false);
    selected[place] = -1;
    chosen[place]->GetGameObject().SetActive(false);
    GeneralRoot::Instance()->PlaySe(RELEASE_SOUND);
}

std::size_t Select6_3::PartySize() const {
    return std::size_t(std::ranges::count_if(charaArray, [](const auto& chara) { return chara.has_value(); }));
}

std::string Select6_3::FindFault() const {
    const auto count = std::size_t(std::ranges::count_if(selected, [](std::int32_t slot) { return slot >= 0; }));
    if (selected[0] < 0)
        return Localized("STR_0409");
    if (count < std::min(SELECT_NUM, PartySize()))
        return Localized("STR_0413");
    if (!StoryFunction::IsOkSortieCondition(storyMasterId, charaArray, selected))
        return Localized("STR_0412") + "\n\n" + StoryFunction::GetSortieConditionName(storyMasterId);
    return {};
}

void Select6_3::OnClickNext() {
    if (const std::string fault = FindFault(); !fault.empty())
        ShowNotice(fault, true);
    else if (!starting || !starting->KeepWaiting())
        starting = StartCoroutine(StartProc());
}

void Select6_3::OnClickCondition() {
    ShowNotice(Localized("STR_0411") + "\n\n" + StoryFunction::GetSortieConditionName(storyMasterId), false);
}

/// Whatever refuses the battle, the choice stays as it was.
Routine Select6_3::StartProc() {
    std::int32_t boostItemId = -1;
    if (const std::int32_t owned = StoryFunction::GetStoryBoostItemNum(storyMasterId); owned > 0) {
        const std::int32_t itemId = StoryFunction::GetStoryBoostItem(storyMasterId)->item_id;
        const std::string name = ItemParameter::GetItemName(master::ItemCategory::EVENT_SPECIAL_ITEM, itemId);
        const Question use = Question::YesNo(LanguageMasterData::GetLocalizeText("STR_0414", {name, owned}));
        co_yield use;
        if (use.IsYes())
            boostItemId = itemId;
    }
    const InputHold hold;
    SceneRoot::Instance()->SetSceneRootObj(false);
    const Finally back([] { SceneRoot::Instance()->SetSceneRootObj(true); });
    std::array<std::int32_t, SELECT_NUM> ids{-1, -1, -1};
    for (std::size_t i = 0; i < SELECT_NUM; i++)
        if (selected[i] >= 0)
            ids[i] = charaArray[std::size_t(selected[i])]->character_id();
    const UserData& player = *UserDataRoot::Instance()->userData;
    const auto rival = StoryFunction::GetEnemyDatas(storyMasterId, false);
    if (!rival.empty()) {
        const std::int32_t enemyId = rival.front()->base_character_id;
        co_yield cutin->Play({enemyId, rival.front()->assist_phrase_id, CharacterFunction::GetCardName(enemyId)},
                             {ids[0], player.common.assistPhraseId, player.common.name});
    }
    const auto hasBegun = std::make_shared<bool>(false);
    co_yield ClientRequest::PlayStoryBattle({.storyId = storyMasterId,
                                             .partyId = std::uint8_t(partyIndex),
                                             .sallyCharacter1Id = ids[0],
                                             .sallyCharacter2Id = ids[1],
                                             .sallyCharacter3Id = ids[2],
                                             .sallyCharacter4Id = -1,
                                             .sallyCharacter5Id = -1,
                                             .sallyCharacter6Id = -1,
                                             .specialItemId = boostItemId,
                                             .manyTimesStamina = 1,
                                             .nonce = TimeFunction::NowUnixTime()},
                                            isPlayDemo, boostItemId,
                                            Free([hasBegun](const auto&) { *hasBegun = true; }));
    if (*hasBegun && TutorialFunction::GetState() == TutorialFunction::State::FinishedEditParty) {
        TutorialFunction::SetState(TutorialFunction::State::FinishedSelectBattle,
                                   Free([] { TutorialFunction::GoNext(); }));
        co_return;
    }
    const std::optional<BattleSetting> setting = *hasBegun ? StoryFunction::GetBattleSetting() : std::nullopt;
    if (!setting) {
        cutin->Hide();
        co_return;
    }
    while (!ChangeTo<BeforeBattleLoad>(Free([setting](BeforeBattleLoad& scene) { scene.Setup(*setting); }),
                                       BeforeBattleLoad::TAG, SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}
