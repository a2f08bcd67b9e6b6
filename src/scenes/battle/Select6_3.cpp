#include "scenes/battle/Select6_3.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/Inks.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/BeginStoryBattle.hpp"
#include "requests/OnlineFunction.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/characters/TeamSkillDetailPopup.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

constexpr std::int32_t TEAM_SKILL_LESSON = StoryMasterId::Instruction_05;

void ShowNotice(std::string text, bool isWarning) {
    OpenDialog<CommonDialog>([text = std::move(text), isWarning](CommonDialog& dialog) {
        dialog.SetCheckReturnTitle(false); // another player may wait
        if (isWarning)
            dialog.SetWarining();
        dialog.SetupNotice(text);
    });
}

/// A long press tells more of a character of the player, unless somebody waits for him.
void ShowCard(NvCharacterTapIcon& card, const std::optional<CharacterMasterProxy>& chara, bool isOnline) {
    if (chara && chara->isStoryChara()) {
        card.Setting(*story_character_master::GetData(chara->storyCharacterId()));
        card.LongClick({});
        return;
    }
    const std::int32_t id = chara ? chara->character_id() : -1;
    card.Setting(id, true);
    if (chara)
        card.ViewLevel(chara->level());
    card.LongClick(Free([id, isOnline] {
        if (!isOnline)
            CharacterDetailed::Open(id);
    }));
}

}

void Select6_3::Setup(std::int32_t newStoryMasterId, std::int32_t newPartyIndex, bool newIsPlayDemo) {
    storyMasterId = newStoryMasterId;
    partyIndex = newPartyIndex;
    isPlayDemo = newIsPlayDemo;
}

void Select6_3::SetupOnline(std::int32_t newPartyIndex, const OnlineSelect::Wanted& newWanted) {
    gameMode = GameMode::Online;
    wanted = newWanted;
    partyIndex = newPartyIndex;
}

void Select6_3::ShowStory() {
    battleName->SetText(StoryFunction::GetBattleName(storyMasterId));
    conditionButton->GetGameObject().SetActive(StoryFunction::ExistsSortieCondition(storyMasterId));
    ShowEnemies();
    ShowBoost();
}

void Select6_3::ShowOnline() {
    for (const Ref<ButtonExpansion>& button : {nextButton, conditionButton, useItemButton, useStaminaButton})
        button->GetGameObject().SetActive(false);
    online->Prepare(wanted, partyIndex);
}

void Select6_3::BeforeLoad(Callback loadEvent) {
    cutin->Hide();
    enemySide->SetActive(!IsOnline());
    online->GetGameObject().SetActive(IsOnline());
    if (IsOnline())
        ShowOnline();
    else
        ShowStory();
    if (IsLesson())
        TakeLessonParty();
    else
        TakePlayerParty();
    ShowParty();
    teamSkillButton->GetGameObject().SetActive(!IsLesson() || storyMasterId == TEAM_SKILL_LESSON);
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void Select6_3::DoneStart() {
    SceneBase::DoneStart();
    if (storyMasterId == TEAM_SKILL_LESSON && !IsOnline())
        StartCoroutine(TeamSkillLessonProc());
    if (TutorialFunction::GetState() == TutorialFunction::State::FinishedEditParty)
        return; // somebody leads him, and would only lead him here again
    if (!IsOnline())
        return SetBack(Free(&WayBack::GoBack));
    GeneralRoot::Instance()->HomePanel()->SetDisplay(false); // the only way out ends the search
    if (wanted.type == BattleSetting::OnlineBattleType::Rating)
        SetBack(Bound(this, [this] { Act(CancelSearchProc()); }));
    online->Begin(cutin, Bound(this, [this] { OnTimeUp(); }));
}

Routine Select6_3::CancelSearchProc() {
    online->End();
    co_yield BattleExit::GoOnline();
}

void Select6_3::DoneEnd() {
    online->End();
    SceneBase::DoneEnd();
}

Callback Select6_3::Again() const {
    if (IsOnline())
        return {};
    const auto fill = [battle = storyMasterId, party = partyIndex, isTold = isPlayDemo,
                       chosen = selected](Select6_3& select) {
        select.Setup(battle, party, isTold);
        select.selected = chosen;
    };
    return FillScene<Select6_3>(fill, &ActiveScene);
}

/// The player looks at what the team does together, as nothing in the battle tells of it.
Routine Select6_3::TeamSkillLessonProc() {
    constexpr std::int32_t LOOK = 200500, DONE = 200505;
    const Ref<UIMenuMask> mask = GeneralRoot::Instance()->UiTutorial();
    const Finally hidden([mask] { mask->Hide(); });
    mask->Show();
    mask->Setting(teamSkillButton->GetTransform());
    mask->UpdateMask(true);
    mask->ShowNavi(UIMenuMask::PositionType::Down, LOOK);
    while (!PiledScene())
        co_yield NextFrame;
    mask->Hide();
    while (PiledScene())
        co_yield NextFrame;
    mask->Show();
    mask->ShowNavi(UIMenuMask::PositionType::Center, DONE);
    co_yield mask->TapWaitProc();
}

bool Select6_3::IsLesson() const {
    return !IsOnline() && StoryFunction::GetBattleType(storyMasterId) == StoryType::Instruction;
}

void Select6_3::ShowEnemies() {
    const auto battle = story_master::GetData(storyMasterId);
    const std::int32_t power = battle ? battle->display_difficulty_type : 0;
    recommendTotalPowerText->SetText(power < 1 ? Localized("STR_6017") : Utility::NumberText(power));
    consumptionStamina->SetText(std::to_string(battle ? battle->consumption_stamina : 0));
    const auto rows = StoryFunction::GetEnemyDatas(storyMasterId, true);
    std::vector<std::optional<CharacterMasterProxy>> proxies;
    for (std::size_t i = 0; i < enemies.size(); i++) {
        enemies[i]->GetGameObject().SetActive(i < rows.size());
        if (i >= rows.size())
            continue;
        enemies[i]->Setting(*rows[i], true);
        enemies[i]->Click(Free([i, rows] { EnemySkillDetailPopup::Open(i, rows); }));
        proxies.push_back(CharacterMasterProxy::OfStory(rows[i]->story_character_id));
    }
    NvCharacterPartyNodeBase::ShowCosmos(enemyCosmoTexts, OnlineFunction::GetCosmos(proxies), IsLesson());
}

/// Also without the item, which can then only be replaced by stamina.
void Select6_3::ShowBoost() {
    boostItem = StoryFunction::GetStoryBoostItem(storyMasterId);
    useItemButton->GetGameObject().SetActive(boostItem != nullptr);
    useStaminaButton->GetGameObject().SetActive(boostItem && boostItem->many_times_stamina > 1);
    if (!boostItem)
        return;
    boostItemIcon->sprite =
        ItemParameter::GetItemSprite(master::ItemCategory::EVENT_SPECIAL_ITEM, boostItem->item_id, false);
    boostStaminaText->SetText(Format("×{0}", {boostItem->many_times_stamina}));
    if (StoryFunction::GetStoryBoostItemNum(storyMasterId) > 0)
        useItemButton->Active();
    else
        useItemButton->Disable(true);
}

void Select6_3::TakeLessonParty() {
    const TeamInfo team = MakeStorySetting(*story_master::GetData(storyMasterId), {}).playerTeam;
    charaArray.assign(party.size(), std::nullopt);
    for (std::size_t i = 0; i < team.battleCharacters.size(); i++) {
        charaArray[i] = team.battleCharacters[i];
        selected[i] = std::int32_t(i);
    }
    for (std::size_t i = 0; i < team.backupCharacters.size(); i++)
        charaArray[SELECT_NUM + i] = team.backupCharacters[i];
    totalPower->SetText(Utility::NumberText(team.partyPower));
    NvCharacterPartyNodeBase::ShowCosmos(cosmos, {}, true);
}

const Mirror::Party::PartyInfo& Select6_3::PlayerParty() const {
    return Player().party.partyInfo.at(std::size_t(partyIndex));
}

void Select6_3::TakePlayerParty() {
    const auto& parties = Player().party.partyInfo;
    Mirror::Party::PartyInfo info = parties.empty() ? Mirror::Party::PartyInfo({}) : PlayerParty();
    info.Initialize();
    totalPower->SetText(Utility::NumberText(info.power));
    NvCharacterPartyNodeBase::ShowCosmos(cosmos, info.cosmoCount);
    charaArray.assign(info.characters.size(), std::nullopt);
    for (std::size_t slot = 0; slot < party.size(); slot++)
        if (const std::int32_t id = info.characters[slot].characterId; id >= 0)
            charaArray[slot] = StoryFunction::GetCharacterMasterProxy(partyIndex, id);
}

void Select6_3::ShowParty() {
    for (std::size_t slot = 0; slot < party.size(); slot++) {
        const auto& chara = charaArray[slot];
        party[slot]->Setting(chara ? chara->character_id() : -1, chara ? chara->support_skill() : CosmoType::None,
                             false, !IsLesson());
        if (IsLesson()) // the player's own may know other skills
            party[slot]->AddButtonEvent({}, {}, {}, {}, Free([] {}));
        ShowCard(*party[slot]->mTapIcon, chara, IsOnline());
        party[slot]->SetHide(std::ranges::count(selected, std::int32_t(slot)) > 0);
        party[slot]->mTapIcon->Click(Bound(this, [this, slot] { Select(int(slot)); }));
    }
    for (std::size_t place = 0; place < SELECT_NUM; place++) {
        chosen[place]->Click(Bound(this, [this, place] { Release(place); }));
        chosen[place]->GetGameObject().SetActive(selected[place] >= 0);
        if (selected[place] >= 0)
            ShowCard(*chosen[place], charaArray[std::size_t(selected[place])], IsOnline());
    }
}

void Select6_3::Select(int slot, bool isHeard) {
    const auto free = std::ranges::find_if(selected, [](std::int32_t one) { return one < 0; });
    const auto& chara = charaArray[std::size_t(slot)];
    if (!chara || free == selected.end() || std::ranges::count(selected, slot) > 0 || IsFixed())
        return;
    *free = slot;
    const Ref<NvCharacterTapIcon> card = chosen[std::size_t(free - selected.begin())];
    card->GetGameObject().SetActive(true);
    ShowCard(*card, chara, IsOnline());
    party[std::size_t(slot)]->SetHide(true);
    if (isHeard)
        GeneralRoot::Instance()->PlaySe(SystemSound::sys_tap_tab);
}

void Select6_3::Release(std::size_t place) {
    if (selected[place] < 0 || IsFixed())
        return;
    party[std::size_t(selected[place])]->SetHide(false);
    selected[place] = -1;
    chosen[place]->GetGameObject().SetActive(false);
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_tap_xs);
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
    if (!IsOnline() && !StoryFunction::IsOkSortieCondition(storyMasterId, charaArray, selected))
        return Localized("STR_0412") + "\n\n" + Highlighted(StoryFunction::GetSortieConditionName(storyMasterId));
    return {};
}

void Select6_3::OnClickNext() {
    Start(BattleStartType::Normal);
}

void Select6_3::Start(BattleStartType type) {
    if (const std::string fault = IsLesson() ? "" : FindFault(); !fault.empty())
        ShowNotice(fault, true);
    else if (IsOnline())
        online->SetReady(ChosenIds());
    else if (!starting || !starting->KeepWaiting())
        starting = StartCoroutine(StartProc(type));
}

/// The first of the party who are still free fight, too.
void Select6_3::OnTimeUp() {
    for (std::size_t slot = 0; slot < party.size(); slot++)
        Select(int(slot), false);
    online->SetReady(ChosenIds());
}

std::vector<std::int32_t> Select6_3::ChosenIds() const {
    std::vector<std::int32_t> ids;
    for (const std::int32_t slot : selected)
        if (slot >= 0)
            ids.push_back(charaArray[std::size_t(slot)]->character_id());
    return ids;
}

void Select6_3::OnClickTeamEffect() {
    if (!IsLesson())
        return TeamSkillDetailPopup::Open(PlayerParty(), ChosenIds());
    TeamMembers members;
    for (const auto& chara : charaArray)
        if (chara)
            members.push_back(*chara);
    TeamSkillDetailPopup::Open(Localized("PTY_1512", {1}), std::move(members), ChosenIds());
}

/// The player is asked first, and may recover what stamina he lacks. He pays nothing for a team that can't begin.
Routine Select6_3::BoostProc(BattleStartType type) {
    if (const std::string fault = FindFault(); !fault.empty()) {
        ShowNotice(fault, true);
        co_return;
    }
    const bool usesItem = type == BattleStartType::UseItem;
    const auto& stamina = Player().common.stamina;
    const std::int32_t cost =
        usesItem ? 1 : story_master::GetData(storyMasterId)->consumption_stamina * boostItem->many_times_stamina;
    const std::int32_t owned =
        usesItem ? StoryFunction::GetStoryBoostItemNum(storyMasterId) : stamina.GetCurrentStaminaValue();
    const Question sure = Question::In<ItemConfirmationDialog>([=](ItemConfirmationDialog& dialog) {
        dialog.Setup("", Localized(usesItem ? "RKE_0809" : "RKE_0812", {cost}) + "\n\n" + Localized("RKE_0824"),
                     {Localized(usesItem ? "RKE_0810" : "RKE_0813"), Utility::NumberText(cost)},
                     {Localized(usesItem ? "RKE_0811" : "RKE_0814"), Utility::NumberText(owned)});
        dialog.SetupButtonText(Localized("STR_0405"), Localized("CMN_0104"));
        if (owned < cost) {
            dialog.ChangeColorValAText(Inks::RED);
            dialog.ChangeColorValBText(Inks::RED);
        }
    });
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    StoryFunction::WithStamina(usesItem ? 0 : cost, Bound(this, [this, type] { Start(type); }));
}

void Select6_3::OnClickCondition() {
    ShowNotice(Localized("STR_0411") + "\n\n" + StoryFunction::GetSortieConditionName(storyMasterId), false);
}

/// Whatever refuses the battle, the choice stays as it was. Else the two sides are seen until the next screen covers
/// them.
Routine Select6_3::StartProc(BattleStartType type) {
    const InputHold hold;
    std::array<std::int32_t, SELECT_NUM> ids{-1, -1, -1}; // as it stays in a lesson
    if (!IsLesson())
        std::ranges::copy(ChosenIds(), ids.begin());
    const UserData& player = Player();
    BeforeBattleLoad::Prepare(
        MakeStorySetting(*story_master::GetData(storyMasterId),
                         IsLesson() ? TeamInfo() : PlayerTeam(partyIndex, {ids.begin(), ids.end()})));
    const auto rival = StoryFunction::GetEnemyDatas(storyMasterId, false);
    if (!rival.empty())
        co_yield cutin->Play({.phraseId = rival.front()->assist_phrase_id,
                              .name = CharacterFunction::GetCardName(rival.front()->base_character_id),
                              .isStray = true},
                             {player.common.assistPhraseId, player.common.name, player.common.honorId});
    const std::int32_t boostItemId = type == BattleStartType::Normal ? -1 : boostItem->item_id;
    const auto manyTimes = std::int16_t(type == BattleStartType::UseStamina ? boostItem->many_times_stamina : 1);
    AnswerOf<Zephyk::Api::PlayStoryBattleResponse> begun;
    co_yield BeginStoryBattle({.storyId = storyMasterId,
                               .partyId = std::uint8_t(partyIndex),
                               .sallyCharacter1Id = ids[0],
                               .sallyCharacter2Id = ids[1],
                               .sallyCharacter3Id = ids[2],
                               .sallyCharacter4Id = -1,
                               .sallyCharacter5Id = -1,
                               .sallyCharacter6Id = -1,
                               .specialItemId = type == BattleStartType::UseItem ? boostItemId : -1,
                               .manyTimesStamina = manyTimes,
                               .nonce = NewNonce()},
                              isPlayDemo, boostItemId, begun.Hand());
    const bool isInTutorial = begun && TutorialFunction::GetState() == TutorialFunction::State::FinishedEditParty;
    const std::optional<BattleSetting> setting = begun ? StoryFunction::GetBattleSetting() : std::nullopt;
    if (!setting && !isInTutorial) {
        AssetHolderRoot::Instance()->battleHolder->DisposeAll(true);
        cutin->Hide();
        co_return;
    }
    ForceAnimationDisable();
    if (isInTutorial)
        TutorialFunction::SetState(TutorialFunction::State::FinishedSelectBattle,
                                   Free([] { TutorialFunction::GoNext(); }));
    else
        co_yield BeforeBattleLoad::Begin(*setting);
}
