#include "scenes/characters/CharacterSelect.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/events/RankEventTop.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/ItemNamePopup.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"

#include <algorithm>
#include <set>

void CharacterSelectSkill::MadeUp() {
    skill->GetGameObject().SetParent(button->GetGameObject());
    select->SetParent(button->GetGameObject());
}

/// What he has changed, but for clothes: those may have been changed on somebody's page, and the server has them.
void CharacterSelect::GoOnWith(NvCharacterTempData::PartyInfo edited) {
    for (auto& member : edited.characters)
        for (const auto& saved : Player().party.partyInfo.at(std::size_t(edited.id)).characters)
            if (member.characterId >= 0 && member.characterId == saved.characterId)
                member.equips = saved.equips;
    Edited() = edited;
}

void CharacterSelect::BeforeLoad(Callback loadEvent) {
    SetPool(false); // until he looks at somebody
    const std::optional<NvCharacterTempData::PartyInfo> edited = std::exchange(left, {});
    const bool isBack = edited && SceneRoot::Instance()->BeforeSceneTag() == CharacterDetailed::TAG;
    if (isBack && IsEdit(*edited))
        Player().party.activePartyIndex = edited->id; // he may have taken another one to a battle meanwhile
    const bool isEditing = isBack && edited->id == Player().party.activePartyIndex;
    const CallbackOf<std::int32_t> open = Free(&CharacterDetailed::Open);
    Party->Click = Bound(this, [this](int slot) { Remove(slot); });
    Party->LongClick = Free([open](int slot) { open(Edited().characters.at(std::size_t(slot)).characterId); });
    Party->SkillEvent = Bound(this, [this](int slot) { ShowSkills(slot == skillSlot ? -1 : slot); });
    Party->PageChangeEvent = Bound(this, [this] { ShowSkills(-1); });
    Party->MoveTabEvent = [this](CallbackOf<bool> answer) { return MoveTabProc(std::move(answer)); };
    Party->Setting();
    if (isEditing)
        GoOnWith(*edited);
    List->Click = Bound(this, [this](std::int32_t id) { Add(id); });
    List->LongClick = open;
    List->Setting(NvCharacterList::SelectType::Select, false);
    for (std::size_t i = 0; i < SkillNode.size(); i++)
        SkillNode[i]->button->AddOnClickEvent(Bound(this, [this, type = CosmoType(i)] {
            Edited().characters.at(std::size_t(skillSlot)).supportSkill = type;
            ShowEdited();
        }));
    ShowSkills(isEditing ? skillSlot : -1);
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void CharacterSelect::DoneStart() {
    SceneBase::DoneStart();
    SetBack(Bound(this, [this] { BackScene(); }));
}

/// Whoever came from the choice of a battle goes on there.
void CharacterSelect::BackScene() {
    if (skillSlot >= 0)
        return ShowSkills(-1);
    const std::set<std::string> choices{StoryDetail::TAG, "OnlineBattleTop", RankEventTop::TAG};
    const std::string before = WayBack::Instance()->Behind();
    WayBack::TapBackTo(choices.contains(before) ? before : CharacterTop::TAG);
}

bool CharacterSelect::IsEmpty() {
    return !Player().party.partyInfo.empty() &&
           std::ranges::all_of(Edited().characters, [](const auto& member) { return member.characterId < 0; });
}

/// What they wear is changed elsewhere.
bool CharacterSelect::IsEdit(const NvCharacterTempData::PartyInfo& party) {
    const auto place = std::size_t(party.id);
    if (place >= Player().party.partyInfo.size())
        return false;
    const auto& saved = Player().party.partyInfo[place].characters;
    return !std::ranges::equal(party.characters, saved, [](const auto& one, const auto& other) {
        return one.characterId == other.characterId && (one.characterId < 0 || one.supportSkill == other.supportSkill);
    });
}

void CharacterSelect::Add(std::int32_t characterId) {
    auto& members = Edited().characters;
    const auto free = std::ranges::find_if(members, [](const auto& member) { return member.characterId < 0; });
    if (NvCharacterTempData::Instance()->IsInParty(characterId))
        return;
    if (free == members.end())
        return GeneralRoot::Instance()->GetItemNamePopup()->ShowForAMoment(Localized("PTY_1301"));
    free->UpdateCharacterId(characterId, CosmoType::A, Mirror::CLEAR_EQUIP);
    ShowEdited();
    GeneralRoot::Instance()->PlaySe(SystemSound::JoinsParty);
}

void CharacterSelect::Remove(int slot) {
    Edited().characters.at(std::size_t(slot)).UpdateCharacterId(-1, CosmoType::None, Mirror::CLEAR_EQUIP);
    ShowSkills(-1);
}

void CharacterSelect::ShowEdited() {
    Party->UpdateList();
    List->UpdateList();
    if (skillSlot < 0)
        return;
    const auto& member = Edited().characters.at(std::size_t(skillSlot));
    const auto unit = Player().unit.GetUnit(member.characterId);
    for (std::size_t i = 0; unit && i < SkillNode.size(); i++) {
        const CharacterMasterProxy character(*unit);
        SkillNode[i]->GetGameObject().SetActive(character.GetChargeSkillId(CosmoType(i)) >= 0);
        SkillNode[i]->skill->Setting(character, CosmoType(i));
        SkillNode[i]->select->SetActive(member.supportSkill == CosmoType(i));
    }
}

/// Of the member in a slot, or of nobody: then the list is there again.
void CharacterSelect::ShowSkills(int slot) {
    skillSlot = slot;
    Party->skillSlot = slot;
    List->SetActive(slot < 0);
    CharacterSkill->SetActive(slot >= 0);
    ShowEdited();
}

void CharacterSelect::OnAutoParty() {
    Act(TeamingPopup::OpenTeamingPopup(Bound(this, [this](TeamingType type) { SuccessAutoParty(type); }), false));
}

void CharacterSelect::SuccessAutoParty(TeamingType type) {
    constexpr std::array<std::int32_t, 6> ATTRIBUTES{-1, 0, 2, 1, 70, 71}; // by TeamingType
    const std::int32_t attribute = ATTRIBUTES.at(std::size_t(type));
    std::vector<NvUnitInfo> units = NvCharacterTempData::InitUnitInfo(false);
    std::erase_if(units, [&](const NvUnitInfo& unit) {
        const std::int32_t own = unit.proxy().character_attribute_id();
        return attribute >= 0 && own != attribute && own != CharacterMasterProxy::ToPlusAttribute(attribute);
    });
    if (units.empty() && attribute >= 0) {
        OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice(Localized("PTY_1200")); });
        return;
    }
    const std::int32_t order = type == TeamingType::Power ? 1 : -1; // of equals: the last of the cast with one colour
    std::ranges::sort(units, std::less(), [order](const NvUnitInfo& unit) {
        return std::pair(-unit.proxy().unit_parameter().total_power, order * unit.id);
    });
    for (std::size_t i = 0; i < Edited().characters.size(); i++)
        Edited().characters[i].UpdateCharacterId(i < units.size() ? units[i].id : -1, CosmoType::A,
                                                 Mirror::CLEAR_EQUIP);
    ShowSkills(-1);
}

Routine CharacterSelect::ClearProc() {
    const Question sure = Question::YesNo(Localized("PTY_1402", {Edited().Name()}));
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    Edited().MemberClera();
    ShowSkills(-1);
}

Routine CharacterSelect::SaveProc(Callback onSaved) {
    const InputHold hold;
    const NvCharacterTempData::PartyInfo party = Edited();
    co_yield ClientRequest::UpdatePartyInfo({.partyInfo = NvCharacterTempData::ToMessage(party)},
                                            Free([party, onSaved](const Zephyk::Api::UpdatePartyInfoResponse&) {
                                                Player().party.UpdateParty(std::size_t(party.id), party);
                                                onSaved();
                                            }));
}

Routine CharacterSelect::DecideProc() {
    if (IsEmpty()) {
        co_yield Question::Notice(Localized("PTY_1300"));
        co_return;
    }
    if (IsEdit()) {
        Answer saved;
        co_yield SaveProc(saved.Hand());
        if (!saved.HasCome())
            co_return; // the changes stay
    }
    if (Decided)
        co_return RunOnce(Decided);
    skillSlot = -1;
    co_yield UntilSettled();
    BackScene();
}

/// Each page is another party: what was changed on this one has to be settled first.
Routine CharacterSelect::MoveTabProc(CallbackOf<bool> answer) {
    if (!IsEdit())
        co_return answer(true);
    if (IsEmpty()) {
        co_yield Question::Notice(Localized("PTY_1300"));
        co_return;
    }
    const Question save = Question::YesNo(Localized("PTY_1401"));
    co_yield save;
    if (save.IsYes())
        co_yield SaveProc(Free([answer] { answer(true); }));
}

Routine CharacterSelect::ChangeSceneCheckProc() {
    const bool isLookingAtSomebody = SceneRoot::Instance()->NextSceneTag() == CharacterDetailed::TAG;
    SetChangeSceneEnable(isLookingAtSomebody || !IsEdit());
    if (isLookingAtSomebody) {
        SetPool(); // so that the changes are still there
        left = Edited();
    }
    if (IsChangeSceneEnable())
        co_return;
    const Question leave = Question::YesNo(Localized("PTY_1400"));
    co_yield leave;
    SetChangeSceneEnable(leave.IsYes());
}
