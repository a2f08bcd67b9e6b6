#include "scenes/menu/GashaHistoryDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "data/texts/NumberedText.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/util/Utility.hpp"

using Zephyk::Api::GashaItemHistory;
using Zephyk::Api::GetGashaItemHistoryResponse;
using Zephyk::Api::Item;

namespace {

std::string NameOf(const GashaItemHistory& draw) {
    const auto pack = gasha_pack::GetData(draw.gashaId);
    const auto series = pack ? gasha_series::GetData(pack->gasha_series_id) : nullptr;
    return series ? NumberedText("GST_{0:D4}", series->gasha_series_name_id) : "";
}

/// Letters are named after who writes them.
std::string NameOf(const Item& item) {
    const auto shard = item.categoryId == master::ItemCategory::SHARD ? item_shard::GetData(item.itemId) : nullptr;
    return shard ? NumberedText("CRN_{0:D4}", shard->detail_id)
                 : ItemParameter::GetItemName(item.categoryId, item.itemId);
}

}

/// What has come is shown, also when a page is missing.
Routine GashaHistoryDialog::Load() {
    mHistorieList.clear();
    openDraws.clear();
    co_yield ClientRequest::GetGashaItemHistory(Bound(this, [this](const GetGashaItemHistoryResponse& page) {
        mHistorieList.insert(mHistorieList.end(), page.gashaItemHistoryList.begin(), page.gashaItemHistoryList.end());
    }));
    notExistObject->SetActive(mHistorieList.empty());
    ShowLines();
}

void GashaHistoryDialog::ShowLines() {
    std::vector<std::function<void(GashaHistoryDialogNode&)>> lines;
    for (std::size_t i = 0; i < mHistorieList.size(); i++) {
        const GashaItemHistory draw = mHistorieList[i];
        const bool isOpen = openDraws.contains(i);
        lines.emplace_back([=, this](GashaHistoryDialogNode& row) {
            row.ShowDraw(draw, isOpen, Bound(this, [this, i] { OnSelect(i); }));
        });
        if (isOpen)
            for (const auto& one : draw.gashaItemList)
                lines.emplace_back([item = one.gashaItem1](GashaHistoryDialogNode& row) { row.ShowItem(item); });
    }
    list->Show<GashaHistoryDialogNode>(std::move(lines), [](auto& row, const auto& show) { show(row); }, false);
}

void GashaHistoryDialog::OnSelect(std::size_t draw) {
    if (openDraws.erase(draw) == 0)
        openDraws.insert(draw);
    ShowLines();
}

void GashaHistoryDialogNode::ShowDraw(const GashaItemHistory& draw, bool isOpen, Callback select) {
    header->GetGameObject().SetActive(true);
    header->AddOnClickEvent(std::move(select));
    content->SetActive(false);
    const Item& cost = draw.consumeItem;
    costIcon->Setup(cost.categoryId, cost.itemId, cost.itemCount, false, false);
    GashaName->SetText(NameOf(draw));
    TimeLabel->SetText(TimeFunction::GetString(draw.gashaDatetime));
    arrow->sprite = isOpen ? "marks/up" : "marks/down";
}

void GashaHistoryDialogNode::ShowItem(const Item& item) {
    header->GetGameObject().SetActive(false);
    content->SetActive(true);
    if (item.categoryId == master::ItemCategory::SHARD) {
        itemIcon->Setup(item.categoryId, item.itemId, false, false);
        ItemLabel->SetText(NameOf(item) + " · " + Localized("OTH_0300", {Utility::NumberText(item.itemCount)}));
    } else {
        itemIcon->Setup(item.categoryId, item.itemId, item.itemCount, false, false);
        ItemLabel->SetText(NameOf(item));
    }
}
