#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

#include <set>

using master::ItemCategory;

namespace {

struct Words {
    std::string title, message;
};

/// Thanks count at once, and so does what has come with an instance.
const char* WhereMissionRewardsAre(const std::vector<ItemInsAdd::AddItem>& items) {
    const auto here = std::ranges::count_if(items, [](const auto& item) { return item.insId >= 0; });
    return here == 0 ? "MIS_0501" : std::size_t(here) == items.size() ? "MIS_0502" : "MIS_0503";
}

bool IsCurrency(const ItemInsAdd::AddItem& item) {
    return item.category == ItemCategory::STONE || item.category == ItemCategory::ZENY;
}

/// What it is, if it is of one kind. As in the list, what comes twice is there once.
std::string TitleOf(const std::vector<ItemInsAdd::AddItem>& items) {
    std::set<std::pair<std::int32_t, std::int32_t>> kinds;
    for (const ItemInsAdd::AddItem& item : items)
        kinds.emplace(item.category, IsCurrency(item) ? 0 : item.itemId);
    std::string title = Localized("PRE_0200", {std::int64_t(kinds.size())});
    if (kinds.size() == 1) // and the tables may not know it yet
        Guard("name of a gain", [&] { title = ItemParameter::GetItemName(items[0].category, items[0].itemId); });
    return title;
}

Words WordsOf(const std::string& tag, const std::vector<ItemInsAdd::AddItem>& items) {
    static const std::map<std::string, const char*> MESSAGES{
        {ItemParameter::TAG_GASHA_OMAKE, "GAS_4006"},           {ItemParameter::TAG_LOGIN_BOUNUS_BEGINER, "HOM_1004"},
        {ItemParameter::TAG_LOGIN_BOUNUS_COMEBACK, "HOM_1004"}, {ItemParameter::TAG_LOGIN_BOUNUS_DAILY, "HOM_1000"},
        {ItemParameter::TAG_RANKING_REWARD, "ONL_2401"},        {ItemParameter::TAG_VIP_REWARD, "SHP_6007"}};
    if (tag == ItemParameter::TAG_PRESENT && items.size() == 1) {
        const ItemParameter::Message& own = UserDataRoot::Instance()->itemParameter->message;
        return {own.titleText, own.messageText};
    }
    Words words{.title = TitleOf(items)};
    if (tag == ItemParameter::TAG_PRESENT)
        words.message = Localized("PRB_0200", {std::int64_t(items.size())});
    else if (tag == ItemParameter::TAG_MISSION_REWARD)
        words.message = Localized(WhereMissionRewardsAre(items));
    else if (const auto found = MESSAGES.find(tag); found != MESSAGES.end())
        words.message = Localized(found->second);
    return words;
}

}

void DialogItemAcquisitionDialog::SetupAddItem(const std::string& itemTag,
                                               const std::vector<ItemInsAdd::AddItem>& items,
                                               const std::string& customDialogMessage, int newSubSe) {
    subSe = newSubSe;
    SetDecideButton({});
    const bool isOfMissions = itemTag == ItemParameter::TAG_MISSION_REWARD;
    Words words = WordsOf(itemTag, items);
    if (!customDialogMessage.empty())
        (isOfMissions ? words.title : words.message) = customDialogMessage;
    const std::string& message = words.message;
    SettingDirect(words.title, "");
    const bool isSingle = items.size() == 1 && !isOfMissions;
    single->SetActive(isSingle);
    many->SetActive(!isSingle);
    PlaySize(!isSingle);
    singleText->SetText(message);
    dialogText->SetText(isSingle ? "" : message);
    if (!isSingle)
        return ShowMany(items);
    icon->Setup(items[0].category, items[0].itemId, items[0].addItemNum, false, false);
    icon->SetLongPressEvent(Bound(icon.Get(), [shown = icon.Get()] { shown->OpenName(); }));
}

void DialogItemAcquisitionDialog::Setting(const std::string& itemTag) {
    const ItemInsAdd* const gains = UserDataRoot::Instance()->itemParameter->GetItemInsAdd(itemTag);
    if (!gains || gains->changeItemList.empty())
        return Log("items", "変換されたアイテムが存在しない:" + itemTag);
    const ItemInsAdd::ChangeItem& change = gains->changeItemList.front();
    SetupAddItem("", {{change.category, change.itemId, change.addItemNum}},
                 Localized(change.category == ItemCategory::ZENY ? "COM_9032" : "COM_9031",
                           {ItemParameter::GetItemName(change.baseCategory, change.baseItemId), change.addItemNum}),
                 -1);
}

void DialogItemAcquisitionDialog::SetDecideButton(Callback action) {
    presentsButton->GetGameObject().SetActive(bool(action));
    decide = std::move(action);
}

void DialogItemAcquisitionDialog::OnDecide() {
    decide();
    CloseScene(this);
}

void DialogItemAcquisitionDialog::ShowMany(const std::vector<ItemInsAdd::AddItem>& items) {
    std::vector<ItemParamData> others; // each item once
    std::map<std::int32_t, std::int64_t> currencies;
    for (const ItemInsAdd::AddItem& item : items) {
        if (IsCurrency(item)) {
            currencies[item.category] += item.addItemNum;
            continue;
        }
        const auto known = std::ranges::find_if(others, [&](const ItemParamData& one) {
            return one.itemType == item.category && one.itemId == item.itemId;
        });
        if (known == others.end())
            others.push_back({item.category, item.itemId, item.addItemNum});
        else
            known->count += item.addItemNum;
    }
    stoneTop->SetActive(currencies[ItemCategory::STONE] > 0);
    stoneText->SetText(Utility::NumberText(currencies[ItemCategory::STONE]));
    zenyTop->SetActive(currencies[ItemCategory::ZENY] > 0);
    zenyText->SetText(Utility::NumberText(currencies[ItemCategory::ZENY]));
    NotItemLabel->GetGameObject().SetActive(others.empty());
    const auto across = float(std::min(others.size(), std::size_t(iconScrollList->rowCount)));
    iconScrollList->offset_.x = (iconScrollList->GetTransform().Size().x - across * iconScrollList->ItemScale.x) / 2;
    iconScrollList->Show<PresentItemListItem>(std::move(others),
                                              [](auto& row, const ItemParamData& item) { row.Show(item); });
}

void DialogItemAcquisitionDialog::FadeinStart() {
    if (subSe != -1)
        GeneralRoot::Instance()->PlaySe(subSe);
    DialogBase::FadeinStart();
}

void PresentItemListItem::Show(const ItemParamData& item) {
    itemIcon->Setup(item);
    itemIcon->SetLongPressEvent(Bound(itemIcon.Get(), [shown = itemIcon.Get()] { shown->OpenName(); }));
}
