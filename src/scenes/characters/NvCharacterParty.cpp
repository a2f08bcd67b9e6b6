#include "scenes/characters/NvCharacterParty.hpp"

#include "data/MasterDataManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/characters/NvCharacterTempData.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/TeamSkillDetailPopup.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/util/Utility.hpp"

namespace {

Question AskForName(const std::string& present, CallbackOf<std::string> answer) {
    return Question::In<NameInputDialog>([present, answer](NameInputDialog& dialog) {
        constexpr int LONGEST = 10;
        dialog.SetupInputText("", present, LONGEST);
        dialog.SetupTopMessage("PTY_0100");
        dialog.SetupBottomMessage("PTY_0101");
        dialog.SetupDecideButton("CMN_0133", answer);
        dialog.SetupCancelButton("CMN_0107");
    });
}

}

void NvCharacterParty::MadeUp() {
    List->GetGameObject().SetParent(Fixed->GetGameObject());
    Fixed->content = &List->GetTransform();
    if (!Tab)
        return;
    Tab->onTabChangeEvent.Add(Bound(this, [this](int index) { OnTabChange(index); }));
    for (const Ref<TabButtonExpansion>& tab : Tab->tabButtons)
        tab->onTabChangeEvent.Add(Bound(this, [this](const std::string& name) { Tab->OnTabChangeEvent(name); }));
}

void NvCharacterParty::Setting(std::int32_t storyMasterId) {
    mStoryMasterId = storyMasterId;
    isLesson = StoryFunction::GetBattleType(storyMasterId) == StoryType::Instruction;
    const int active = isLesson ? 0 : Player().party.activePartyIndex;
    const int count = isLesson ? 1 : int(Player().party.partyInfo.size());
    if (NvCharacterTempData::IsExist())
        NvCharacterTempData::Instance()->SetPartyInfo();
    isKept = false;
    List->invalidScroll_ = bool(MoveTabEvent); // a finger that drags asks nobody
    List->IconSetting(count);
    List->PageSetting(active, false);
    List->ItemSetup(false);
    List->SetPageChangeEvent(Bound(this, [this] { NotePage(); }));
    if (Tab)
        Tab->GetGameObject().SetActive(!isLesson);
    if (Dots)
        Dots->Setup(active, count);
    ShowPage(active);
}

void NvCharacterParty::Keep() {
    isKept = List->invalidScroll_ = true;
}

void NvCharacterParty::Move(int page) {
    if (!(moving && moving->KeepWaiting()))
        moving = StartCoroutine(MoveProc(page));
}

Routine NvCharacterParty::MoveProc(int page) {
    if (page < 0 || page >= List->iconMax)
        co_return;
    if (isKept)
        co_return ShowPage(List->Page()); // the tab that was tapped isn't the chosen one
    if (MoveTabEvent) {
        AnswerOf<bool> mayMove;
        co_yield MoveTabEvent(mayMove.Hand());
        if (!mayMove || !*mayMove)
            co_return ShowPage(List->Page());
    }
    while (Fixed->IsMoving()) // else the list wouldn't turn
        co_yield NextFrame;
    target = page;
    Fixed->ForceNo(page);
    if (!Fixed->IsMoving())
        target = -1;
}

void NvCharacterParty::ShowPage(int page) {
    if (Tab)
        Tab->Setup(page);
    if (Dots)
        Dots->SetPageNumber(page);
}

void NvCharacterParty::NotePage() {
    const int page = List->Page();
    if (isLesson || (target >= 0 && page != target))
        return;
    target = -1;
    Player().party.activePartyIndex = page;
    if (NvCharacterTempData::IsExist()) {
        NvCharacterTempData::Instance()->SelectMember = -1;
        NvCharacterTempData::Instance()->SetPartyInfo();
    }
    ShowPage(page);
    PageChangeEvent();
}

void NvCharacterPartyNodeBase::ShowCosmos(const std::array<Ref<TextExpansion>, 3>& texts,
                                          const Mirror::Party::CosmoCount& counts, bool isLesson) {
    constexpr std::array BASES{"cosmo_base_num_a", "cosmo_base_num_b", "cosmo_base_num_c"};
    constexpr int LESSON_BASE = 6;
    for (std::size_t i = 0; i < texts.size(); i++) {
        const int base = isLesson ? LESSON_BASE : MasterDataManager::SettingNumber(BASES[i]);
        texts[i]->SetText(std::to_string(counts[i] + base));
    }
}

NvCharacterPartyNodeBase::PartyInfo NvCharacterPartyNodeBase::GetPartyInfo() const {
    return Player().party.partyInfo.at(std::size_t(index));
}

void NvCharacterPartyNodeBase::UpdateItem(int newIndex) {
    index = newIndex;
    const Ref<NvCharacterParty> list = GetGameObject().GetInParent<NvCharacterParty>();
    if (list->IsLesson())
        return UpdateViewTutorial(list->StoryMasterId());
    PartyInfo party = GetPartyInfo();
    party.Initialize();
    PartyName->SetText(party.Name());
    TotalPower->SetText(Utility::NumberText(party.power));
    ShowCosmos(CosmoArray, party.cosmoCount);
    for (int slot = 0; slot < int(IconArray.size()); slot++) {
        NvCharacterPartyIcon& icon = *IconArray[std::size_t(slot)];
        const auto& member = party.characters[std::size_t(slot)];
        icon.Setting(member.characterId, member.supportSkill, false, true);
        icon.SetSelect(false);
        icon.SetSelect(slot == list->skillSlot && index == Player().party.activePartyIndex);
        const auto tell = [this, slot](void (NvCharacterPartyNodeBase::*own)(int), CallbackOf<int> other) -> Callback {
            return Bound(this, [this, slot, own, other] {
                (this->*own)(slot);
                other(slot);
            });
        };
        const CallbackOf<int> skill = list->SkillEvent;
        const bool isFlicked = list->List->invalidScroll_;
        icon.AddButtonEvent(isFlicked ? Callback(Bound(list.Get(), [list] { list->OnRightArrow(); })) : Callback(),
                            isFlicked ? Callback(Bound(list.Get(), [list] { list->OnLeftArrwo(); })) : Callback(),
                            tell(&NvCharacterPartyNodeBase::Click, list->Click),
                            tell(&NvCharacterPartyNodeBase::LongClick, list->LongClick),
                            skill ? Callback(Free([skill, slot] { skill(slot); })) : Callback());
    }
}

void NvCharacterPartyNodeBase::UpdateViewTutorial(std::int32_t storyMasterId) {
    const TeamInfo team = LessonTeam(storyMasterId);
    PartyName->SetText(team.name);
    TotalPower->SetText(Utility::NumberText(team.partyPower));
    ShowCosmos(CosmoArray, {}, true);
    const auto party = StoryFunction::GetLessonParty(storyMasterId);
    for (std::size_t slot = 0; slot < IconArray.size(); slot++) {
        NvCharacterPartyIcon& icon = *IconArray[slot];
        const auto& member = party.at(slot);
        icon.Setting(member ? member->base_character_id : -1,
                     member ? CosmoType(member->support_skill_num) : CosmoType::None, false, false);
        icon.AddButtonEvent({}, {}, {}, {}, Free([] {}));
        if (!member)
            continue;
        icon.SetLevel(member->story_character_level);
        icon.SetRank(member->story_character_star);
    }
}

void NvStoryDetailPartyNode::UpdateItem(int index) {
    NvCharacterPartyNodeBase::UpdateItem(index);
    changeButton->GetGameObject().SetActive(!GetGameObject().GetInParent<NvCharacterParty>()->IsLesson());
}

void NvStoryDetailPartyNode::OnCharacterSelectScene() {
    TapTo(EDIT_TAG);
}

void NvCharacterPartyNodeBase::OpenMember(int slot) {
    CharacterDetailed::Open(GetPartyInfo().characters.at(std::size_t(slot)).characterId);
}

NvCharacterPartyNodeBase::PartyInfo NvCharacterSelectPartyNode::GetPartyInfo() const {
    const bool isEdited = Index() == Player().party.activePartyIndex && NvCharacterTempData::IsExist();
    return isEdited ? NvCharacterTempData::Instance()->current_party_info : NvCharacterPartyNodeBase::GetPartyInfo();
}

void NvCharacterSelectPartyNode::OnTeamDetail() {
    TeamSkillDetailPopup::Open(GetPartyInfo());
}

/// Asks again while the server doesn't like the name.
Routine NvCharacterPartyNodeBase::PartyNameInputProc() {
    using Zephyk::Api::UpdatePartyInfoResponse;
    constexpr std::int16_t REFUSED = 16051;
    for (bool isRefused = true; isRefused;) {
        PartyInfo party = Player().party.partyInfo.at(std::size_t(index));
        AnswerOf<std::string> name;
        co_yield AskForName(party.Name(), name.Hand());
        if (!name || name->empty() || *name == party.Name())
            co_return;
        Answer refused;
        party.partyName = *name;
        {
            const InputHold hold;
            co_yield ClientRequest::UpdatePartyInfo(
                {.partyInfo = NvCharacterTempData::ToMessage(party)},
                Free([index = index, name = *name](const UpdatePartyInfoResponse&) {
                    Player().party.partyInfo.at(std::size_t(index)).partyName = name;
                    if (NvCharacterTempData::IsExist() &&
                        NvCharacterTempData::Instance()->current_party_info.id == index)
                        NvCharacterTempData::Instance()->current_party_info.partyName = name;
                }),
                Free([refuse = refused.Hand()](const UpdatePartyInfoResponse& refusal) {
                    if (refusal.resultStatus == REFUSED)
                        refuse();
                    return TellPlayerIf(refusal.resultStatus != REFUSED);
                }));
        }
        UpdateItem(index);
        isRefused = refused.HasCome();
        if (isRefused)
            co_yield Question::Notice(Localized("PTY_0200"));
    }
}
