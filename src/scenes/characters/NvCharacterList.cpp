#include "scenes/characters/NvCharacterList.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "rules/characters/CharacterSearcher.hpp"
#include "rules/characters/CharacterSorting.hpp"
#include "rules/characters/NvCharacterTempData.hpp"
#include "scenes/characters/CharacterBonusDialog.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "scenes/characters/CharacterSearchPopup.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/dialogs/SortPopup.hpp"
#include "shell/framework/NvChangeSceneData.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

/// The text of a sort key. They follow each other.
std::string SortName(int key) {
    constexpr int FIRST = 704;
    return Format("CMN_{0:D4}", {FIRST + key});
}

const Saved::CharacterSearchParam& FilterOf(NvCharacterList::SelectType type) {
    using enum NvCharacterList::SelectType;
    return type == Select ? Saves().party.SelectList()
           : type == List ? Saves().party.CharacterList()
                          : Saves().party.BoostList();
}

}

void NvCharacterList::MadeUp() {
    IconList->GetGameObject().SetParent(Scroll->GetGameObject());
    Scroll->content = &IconList->GetTransform();
    SortLabel->GetGameObject().SetParent(SortButton->GetGameObject());
}

void NvCharacterList::Setting(SelectType type, bool newShardFlg) {
    listType = type;
    shardFlg = newShardFlg;
    SortButton->AddOnClickEvent(Bound(this, [this] { OnSort(); }));
    FilterButton->AddOnClickEvent(Bound(this, [this] { OnFilter(); }));
    ShowSortLabel();
    StatusUpdate();
    const auto first = std::ranges::find(characters, std::exchange(firstSeen, -1), &NvUnitInfo::id);
    if (first != characters.end())
        IconList->GoTo(int(first - characters.begin()));
}

void NvCharacterList::BeginAt(const NvChangeSceneData& page) {
    firstSeen = page.character_id;
}

void NvCharacterList::StatusUpdate() {
    const CharacterSearcher::Conditions conditions = CharacterSearcher::GetSearchConditions(FilterOf(listType));
    characters = NvCharacterTempData::InitUnitInfo(listType == SelectType::List);
    std::erase_if(characters, [&](const NvUnitInfo& unit) { return !CharacterSearcher::IsHit(unit, conditions); });
    CharacterSorting::Sort(
        characters, {CharacterSorting::SortingCondition(Saves().party.SortType()), Saves().party.GetSortingType()});
    std::ranges::stable_partition(characters, [](const NvUnitInfo& unit) { // strangers come last
        return Player().unit.GetUnit(unit.id) != nullptr;
    });
    NonItemLabel->GetGameObject().SetActive(characters.empty());
    IconList->Show<NvCharacterListIcon>(characters, [this](NvCharacterListIcon& icon, const NvUnitInfo& unit) {
        icon.Show(unit, shardFlg, listType);
        icon.Icon->Click(Bound(this, [this, id = unit.id] { Click(id); }));
        icon.Icon->LongClick(Bound(this, [this, id = unit.id] { LongClick(id); }));
    });
    ListUpdateEvent();
}

void NvCharacterList::SetActive(bool isActive) {
    MyCanvas->alpha = isActive ? 1 : 0;
    MyCanvas->blocksRaycasts = isActive;
}

void NvCharacterList::ShowSortLabel() {
    SortLabel->UpdateLocalize(SortName(Saves().party.SortType()));
}

void NvCharacterList::OnSort() {
    std::vector<SortItemParam> items;
    for (int key = 0; key < int(CharacterSorting::SortingCondition::CharaId); key++)
        items.push_back({key, SortName(key)});
    const CallbackOf<int, SortingType> sort = Bound(this, [this](int key, SortingType order) {
        Saves().party.UpdateSortType(key);
        Saves().party.UpdateSortingType(order);
        ShowSortLabel();
        StatusUpdate();
    });
    OpenDialog<SortPopup>([=](SortPopup& popup) {
        popup.Setting(Saves().party.SortType(), Saves().party.GetSortingType(), items, sort);
    });
}

Routine NvCharacterList::FilterProc() {
    const auto filter = std::make_shared<Saved::CharacterSearchParam>(FilterOf(listType));
    const Question wanted = Question::In<CharacterSearchPopup>(
        [filter, isAll = listType == SelectType::List](CharacterSearchPopup& popup) { popup.Setup(filter, isAll); });
    co_yield wanted;
    if (!wanted.IsYes() ||
        CharacterSearcher::GetSearchConditions(*filter) == CharacterSearcher::GetSearchConditions(FilterOf(listType)))
        co_return; // he stays where he is in the list
    Saves().party.UpdateSearchParam(*filter, listType);
    StatusUpdate();
}

void NvCharacterListL::Setting() {
    BonusIcon->SetActive(!Saves().character.BonusNewFlg().empty());
    RightButton->AddOnClickEvent(Free([] { TapTo(CharacterBonusDialog::TAG); }));
    NvCharacterList::Setting(SelectType::List, true);
}

void NvCharacterListIcon::Show(const NvUnitInfo& unit, bool hasShards, NvCharacterList::SelectType listType) {
    const std::int32_t id = unit.id;
    Icon->Setting(id, true);
    Icon->ViewParameter(unit.proxy().unit_parameter()); // by which the list is sorted

    Shard->alpha = hasShards ? 1 : 0;
    const CharacterDetailFunction::Progress shards =
        CharacterDetailFunction::GetShardData(id, unit.info().ShardCount());
    ShardGage->SetGageValue(shards.ratio);
    ShardNow->SetText(shards.now);
    ShardNext->SetText(shards.OfNext());

    Cursol->alpha = 0;
    if (!NvCharacterTempData::IsExist())
        return;
    const NvCharacterTempData& edited = *NvCharacterTempData::Instance();
    using enum NvCharacterList::SelectType;
    Cursol->alpha = listType == Boost && edited.SelectCharacterid == id ? 1 : 0;
    Icon->SetupPartyIcon(listType == Select && edited.IsInParty(id));
}
