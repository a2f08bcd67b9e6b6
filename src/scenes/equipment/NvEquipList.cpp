#include "scenes/equipment/NvEquipList.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/story/NvTmpData.hpp"
#include "shell/dialogs/FilterPopup.hpp"
#include "shell/dialogs/SortPopup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

namespace {

using SortKey = Saved::Equip::SortingCondition;
using Filter = Saved::Equip::FilterParam;

EquipTempData& Temp() {
    return NvTmpData::Instance()->equipData;
}

/// The popup that asks for a list's filter, and the bytes that its groups of buttons stand for.
struct FilterScene {
    const char* tag;
    std::vector<std::uint8_t Filter::*> groups;
};

FilterScene FilterSceneOf(NvEquipList::ListType type) {
    using enum NvEquipList::ListType;
    if (type == Change)
        return {"EquipChangeFilterPopup", {&Filter::sacredtype, &Filter::reinforcement}};
    if (type == Create)
        return {"EquipCreateFilterPopup", {&Filter::part}};
    return {"EquipFilterPopup", {&Filter::part, &Filter::sacredtype, &Filter::reinforcement, &Filter::powerup}};
}

}

void NvEquipList::MadeUp() {
    List->GetGameObject().SetParent(Scroll->GetGameObject());
    Scroll->content = &List->GetTransform();
    SortName->GetGameObject().SetParent(SortButton->GetGameObject());
}

void NvEquipList::Setting(ListType newType) {
    type = newType;
    SortButton->AddOnClickEvent(Bound(this, [this] { OnSort(); }));
    FilterButton->AddOnClickEvent(Bound(this, [this] { OnFilter(); }));
    SetupList();
}

void NvEquipList::SetupList(bool isPositionReset) {
    std::vector<std::int64_t> ids;
    if (type == ListType::Create) {
        Temp().SetupCreateList();
        ids.assign(Temp().CreateList().begin(), Temp().CreateList().end());
    } else {
        Temp().SetupEquipList(type);
        ids = Temp().Equiplist();
    }
    constexpr std::int32_t PIECES = master::ItemCategory::EQUIPMENT, ANY = 0;
    const std::int64_t count = ItemParameter::ItemCount(PIECES, ANY);
    NowCount->SetText(Utility::NumberText(count));
    MaxCount->SetText("/" + Utility::NumberText(ItemParameter::GetItemCountLimit(PIECES, ANY)));
    for (const auto& [key, name] : SortKeys())
        if (key == Saves().equip.GetSortType(type))
            SortName->UpdateLocalize(name);
    UnItemLabel->GetGameObject().SetActive(ids.empty());
    UnItemLabel->UpdateLocalize(count > 0 || type == ListType::Create ? "EQM_3800" : "CMN_0541");
    List->Show<NvEquipListIcon>(
        std::move(ids),
        [this](NvEquipListIcon& entry, std::int64_t id) {
            Show(*entry.EquipIcon, id);
            entry.EquipIcon->SetupClick(Bound(this, [this, id] { OnClick(id); }),
                                        Bound(this, [this, id] { OnLongClick(id); }));
        },
        isPositionReset);
}

std::vector<std::pair<int, std::string>> NvEquipList::SortKeys() const {
    if (type == ListType::Create)
        return {{int(SortKey::LevelCreate), "CMN_0725"}, {int(SortKey::PartCreate), "CMN_0726"}};
    std::vector<std::pair<int, std::string>> keys{{int(SortKey::Acquisition), "CMN_0733"},
                                                  {int(SortKey::Part), "CMN_0726"},
                                                  {int(SortKey::Favorite), "CMN_0734"},
                                                  {int(SortKey::Level), "CMN_0725"},
                                                  {int(SortKey::Reinforcement), "CMN_0735"}};
    if (type == ListType::Change) // which shows one part
        keys.erase(keys.begin() + 1);
    return keys;
}

void NvEquipList::OnSort() {
    std::vector<SortItemParam> items;
    for (const auto& [key, name] : SortKeys())
        items.push_back({key, name});
    const CallbackOf<int, SortingType> sort = Bound(this, [this](int key, SortingType order) {
        Saves().equip.UpdateSortType(type, key);
        Saves().equip.UpdateOrderType(type, order);
        SetupList();
    });
    OpenDialog<SortPopup>([type = type, items, sort](SortPopup& popup) {
        popup.Setting(Saves().equip.GetSortType(type), Saves().equip.GetOrderType(type), items, sort);
    });
}

void NvEquipList::OnFilter() {
    using Bytes = std::vector<std::uint8_t>;
    const FilterScene popup = FilterSceneOf(type);
    Filter shown = Saves().equip.GetFilterParam(type);
    shown.part = Temp().HiddenParts(shown);
    Bytes hidden;
    for (const auto group : popup.groups)
        hidden.push_back(shown.*group);
    const CallbackOf<Bytes> change = Bound(this, [this, popup](const Bytes& chosen) {
        Filter filter;
        for (std::size_t i = 0; i < chosen.size(); i++)
            filter.*popup.groups.at(i) = chosen[i];
        if (Temp().ChangePartFilter && type != ListType::Change) // for this visit alone
            Temp().ChangePartFilter = std::exchange(filter.part, Saves().equip.GetFilterParam(type).part);
        Saves().equip.UpdateFilterParam(type, filter);
        SetupList();
    });
    const auto fill = [hidden, change](FilterPopup& dialog) {
        dialog.LoadFlag(hidden);
        dialog.SetSaveFunc(change);
    };
    OpenDialog<FilterPopup>(fill, {}, popup.tag);
}

void NvEquipList::Show(EquipGeneralIcon& icon, std::int64_t id) const {
    using Icon = GeneralEquipIcon;
    std::uint64_t marks = MarksOf ? MarksOf(id) : 0;
    if (type == ListType::Create) {
        marks |= Temp().SelectId == id ? Icon::CURSOR : 0;
        marks |= EquipFunction::IsCheckCost(std::int32_t(id), EquipFunction::MODE::Create) ? 0 : Icon::DISABLE;
        return icon.SettingIcon(std::int32_t(id), marks, 1);
    }
    const EquipFunction::EquipItem& item = EquipFunction::GetEquipItem(id);
    marks |= Temp().SelectUniqeId == id ? Icon::CURSOR : 0;
    if (type != ListType::Change) // whose screen knows better
        marks |= EquipFunction::CheckCharacterEquip(id) ? Icon::EQUIPED : 0;
    marks |= item.favorite ? Icon::FAVORITE : Temp().isNewEquipeIcon(id) ? Icon::NEW : 0;
    icon.SettingIcon(item.equipId, marks, item.ability.size());
}

void NvEquipList::OnClick(std::int64_t id) {
    if (type == ListType::Create)
        Temp().SelectId = std::int32_t(id);
    else {
        Temp().SelectUniqeId = id;
        Temp().AddViewEquipUniIdTmpList(id);
    }
    Click(id);
    SetupIcon();
}

void NvEquipList::OnLongClick(std::int64_t id) {
    if (type == ListType::Create)
        return EquipFunction::OpenDetailDialog(std::int32_t(id));
    Temp().AddViewEquipUniIdTmpList(id);
    const bool isGivenAway = MarksOf && (MarksOf(id) & GeneralEquipIcon::CHECK) != 0;
    EquipFunction::OpenOwnDetailDialog(id,
                                       Bound(this,
                                             [this](bool) {
                                                 SetupIcon();
                                                 DetailClosed();
                                             }),
                                       !isGivenAway);
}
