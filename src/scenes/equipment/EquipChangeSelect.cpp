#include "scenes/equipment/EquipChangeSelect.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/equipment/SEquipPlayerData.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/equipment/EquipChange.hpp"
#include "scenes/equipment/EquipChangeConfirmDialog.hpp"
#include "scenes/equipment/EquipWorkScene.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"

#include <algorithm>

namespace {

using Zephyk::Api::ChangeEquipmentResponse;

EquipTempData& Temp() {
    return NvTmpData::Instance()->equipData;
}

Mirror::Party::PartyInfo& ActiveParty() {
    return Player().party.partyInfo.at(std::size_t(Player().party.activePartyIndex));
}

std::int32_t MemberAt(std::int32_t place) {
    return ActiveParty().characters.at(std::size_t(place)).characterId;
}

std::int32_t PlaceOf(std::int32_t characterId) {
    const auto& members = ActiveParty().characters;
    const auto found = std::ranges::find(members, characterId, &Mirror::Party::PartyInfo::PartyCharacter::characterId);
    return found == members.end() ? EquipTempData::NONE : std::int32_t(found - members.begin());
}

/// His place in the party; none when nobody wears it.
std::int32_t WearerOf(std::int64_t id) {
    const auto& members = Temp().EquipCachList;
    const auto found = std::ranges::find_if(members, [id](const auto& worn) { return std::ranges::count(worn, id); });
    return found == members.end() ? EquipTempData::NONE : std::int32_t(found - members.begin());
}

}

void NvEquipChangeParty::MadeUp() {
    List->GetGameObject().SetParent(Fixed->GetGameObject());
    Fixed->content = &List->GetTransform();
}

void NvEquipChangeParty::Setting() {
    members.clear();
    for (std::int32_t place = 0; place < Mirror::Party::MEMBER_MAX; place++)
        if (MemberAt(place) >= 0)
            members.push_back(place);
    const auto chosen = std::ranges::find(members, Temp().SelectCharacter);
    const int page = chosen == members.end() ? 0 : int(chosen - members.begin());
    Temp().SelectCharacter = members.empty() ? 0 : members[std::size_t(page)];
    List->IconSetting(int(members.size()));
    List->PageSetting(page, false);
    List->Show<NvCharacterEquipNode>(
        members,
        [this](NvCharacterEquipNode& node, std::int32_t place) {
            const std::int32_t id = MemberAt(place);
            node.Setting(id, Temp().EquipCachList[std::size_t(place)]);
            node.ShowCursor(Temp().SelectPartIndex);
            node.SetupClick(Click, LongClick);
            node.CharaIcon->LongClick(Free([id] { CharacterDetailed::Open(id); }));
        },
        false);
    List->SetPageChangeEvent(Bound(this, [this] { NotePage(); }));
    Dots->Setup(page, int(members.size()));
}

const NvCharacterEquipNode& NvEquipChangeParty::Current() const {
    return dynamic_cast<const NvCharacterEquipNode&>(List->GetCurrentItem());
}

void NvEquipChangeParty::NotePage() {
    Temp().SelectCharacter = members.at(std::size_t(List->Page()));
    Dots->SetPageNumber(List->Page());
    PageChangeEvent();
}

Routine EquipChangeSelect::EnterProc(NvChangeSceneData page) {
    if (PlaceOf(page.character_id) < 0)
        co_yield Question::Notice(Localized("EQM_2800", {CharacterFunction::GetCardName(page.character_id)}));
    else if (WayBack::Instance()->Behind() == TAG)
        co_yield WayBack::GoBackTo(TAG, page);
    else
        co_yield GoTo<EquipChangeSelect>([page](EquipChangeSelect& scene) { scene.Setting(page); });
}

void EquipChangeSelect::Setting(const NvChangeSceneData& data) {
    if (data.scene_name != TAG)
        EquipScene::Setting(data);
    Setting(PlaceOf(data.character_id), Temp().SelectPartIndex);
}

void EquipChangeSelect::Setting(int member, int part) {
    Temp().SelectCharacter = member;
    Temp().SelectPartIndex = part;
}

Routine EquipChangeSelect::Load() {
    co_yield EquipFunction::CheckEquipNewItem();
    Temp().InitViewEquipUniIdTmpList();
    std::ranges::transform(ActiveParty().characters, Temp().EquipCachList.begin(),
                           &Mirror::Party::PartyInfo::PartyCharacter::equips);
    Party->Click = Bound(this, [this](int part) { ShowPart(part); });
    Party->LongClick = Bound(this, [this](int part) {
        if (const std::int64_t id = Worn()[std::size_t(part)]; id >= 0)
            EquipFunction::OpenOwnDetailDialog(id, Bound(this, [this](bool) { List->SetupList(false); }));
    });
    Party->PageChangeEvent = Bound(this, [this] {
        Temp().SelectUniqeId = EquipTempData::NONE;
        if (IsForFriend())
            back.character_id = MemberAt(Temp().SelectCharacter);
        ShowChanges();
    });
    Party->Setting();
    List->Click = Bound(this, [this](std::int64_t id) { Act(ChangeProc(id)); });
    List->MarksOf = [](std::int64_t id) {
        const std::int32_t wearer = WearerOf(id);
        return (wearer >= 0 ? GeneralEquipIcon::EQUIPED : 0) |
               (wearer == Temp().SelectCharacter || !WhyUnfit(EquipFunction::GetEquipItem(id).equipId).empty()
                    ? GeneralEquipIcon::DISABLE
                    : 0);
    };
    List->Setting(NvEquipList::ListType::Change);
    ShowPart(Temp().SelectPartIndex);
    co_yield EquipFunction::SaveViewIconList();
}

Mirror::Equips& EquipChangeSelect::Worn() {
    return Temp().EquipCachList.at(std::size_t(Temp().SelectCharacter));
}

bool EquipChangeSelect::IsEdit() {
    return !std::ranges::equal(Temp().EquipCachList, ActiveParty().characters, {}, {},
                               &Mirror::Party::PartyInfo::PartyCharacter::equips);
}

/// Some levels are reached only with another kite.
std::string EquipChangeSelect::WhyUnfit(std::int32_t equipId) {
    const std::int32_t member = MemberAt(Temp().SelectCharacter);
    const auto unit = Player().unit.GetUnit(member);
    const auto kind = EquipFunction::GetEquipData(equipId);
    if (!SEquipPlayerData::Suits(member, *kind))
        return Localized("EQM_2602");
    const std::int32_t needed = kind->cond_level, highest = unit ? unit->parameter.level_max : needed;
    if (needed <= (unit ? unit->level : 0))
        return "";
    return Localized(needed > highest ? "EQM_2601" : "EQM_2600", {needed, highest});
}

void EquipChangeSelect::ShowPart(int part) {
    Temp().ChoosePart(part);
    PartName->SetText(EquipFunction::GetPartName(part));
    List->SetupList();
    ShowChanges();
}

std::int64_t EquipChangeSelect::WornThere() {
    return Worn().at(std::size_t(Temp().SelectPartIndex));
}

void EquipChangeSelect::OnWork() {
    const std::int64_t piece = WornThere();
    NvChangeSceneData record = back;
    record.character_id = MemberAt(Temp().SelectCharacter);
    TapTo<EquipWorkScene>([record, piece](EquipWorkScene& scene) { scene.Setting(record, piece); },
                          piece < 0 ? EquipCreate::TAG : EquipPowerup::TAG);
}

void EquipChangeSelect::ShowChanges() {
    workLabel->UpdateLocalize(WornThere() < 0 ? "CMN_0161" : "CMN_0163");
    Party->UpdateList();
    List->SetupIcon();
}

/// Puts a piece on, or takes off what the member wears.
Routine EquipChangeSelect::ChangeProc(std::int64_t id) {
    const std::string obstacle = WornThere() == id ? "" : WhyUnfit(EquipFunction::GetEquipItem(id).equipId);
    if (!obstacle.empty()) {
        co_yield Question::Warning(obstacle);
        co_return;
    }
    const std::int32_t member = Temp().SelectCharacter; // a page may still be turning
    const auto part = std::size_t(Temp().SelectPartIndex);
    const std::int32_t wearer = WearerOf(id);
    const Mirror::Equips past = Worn();
    Mirror::Equips next = past;
    next[part] = past[part] == id ? EquipTempData::NONE : id;
    const Question sure = Question::In<EquipChangeConfirmDialog>(
        [id, past, next](EquipChangeConfirmDialog& dialog) { dialog.Setting(id, past, next); });
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    if (wearer >= 0 && wearer != member) {
        const Question take = Question::YesNo(
            Localized("EQM_2300", {ActiveParty().Name(), CharacterFunction::GetCardName(MemberAt(wearer))}));
        co_yield take;
        if (!take.IsYes())
            co_return;
        std::ranges::replace(Temp().EquipCachList[std::size_t(wearer)], id, EquipTempData::NONE);
    }
    Temp().EquipCachList[std::size_t(member)] = next;
    ShowChanges();
}

Routine EquipChangeSelect::ClearProc() {
    const std::int32_t member = Temp().SelectCharacter;
    const Question sure = Question::YesNo(Localized("EQM_2500"));
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    Temp().EquipCachList[std::size_t(member)] = Mirror::CLEAR_EQUIP;
    Temp().SelectUniqeId = EquipTempData::NONE;
    ShowChanges();
}

/// The whole party changes at once.
Routine EquipChangeSelect::DecideProc() {
    if (IsEdit()) {
        const InputHold hold;
        const std::int32_t party = Player().party.activePartyIndex;
        const auto worn = Temp().EquipCachList;
        Zephyk::Api::ChangeEquipmentRequest request;
        request.partyId = party;
        for (const auto& member : ActiveParty().characters) {
            const Mirror::Equips& pieces = worn[request.partyCharacterEquipments.size()];
            request.partyCharacterEquipments.push_back({.characterId = std::int16_t(member.characterId),
                                                        .partyMemberId = std::uint8_t(member.number + 1),
                                                        .equipmentInsIds = {pieces.begin(), pieces.end()},
                                                        .supportSkill = -1});
        }
        co_yield ClientRequest::ChangeEquipment(request, Free([party, worn](const ChangeEquipmentResponse&) {
                                                    auto& members =
                                                        Player().party.partyInfo.at(std::size_t(party)).characters;
                                                    for (std::size_t i = 0; i < members.size(); i++)
                                                        members[i].equips = worn[i];
                                                }));
        if (IsEdit())
            co_return; // the changes stay
    }
    co_yield UntilSettled();
    BackScene();
}

void EquipChangeSelect::BackScene() {
    if (IsForFriend())
        WayBack::TapBackTo(CharacterDetailed::TAG, back);
    else
        WayBack::TapBackTo(EquipChange::TAG);
}

Routine EquipChangeSelect::ChangeSceneCheckProc() {
    SetChangeSceneEnable(!IsEdit());
    if (IsChangeSceneEnable())
        co_return;
    const Question leave = Question::YesNo(Localized("EQM_2700"));
    co_yield leave;
    SetChangeSceneEnable(leave.IsYes());
}
