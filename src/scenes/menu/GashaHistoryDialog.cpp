#include "scenes/menu/GashaHistoryDialog.hpp"

#include "data/ItemCategory.hpp"
#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "requests/ClientRequest.hpp"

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
    lines.clear();
    for (std::size_t draw = 0; draw < mHistorieList.size(); draw++) {
        lines.push_back({draw});
        for (std::size_t item = 0; IsOpen(draw) && item < DrawAt(draw).gashaItemList.size(); item++)
            lines.push_back({draw, item});
    }
    list->IconSetting(int(lines.size()));
    list->ItemSetup(false);
}

void GashaHistoryDialog::OnSelect(std::size_t draw) {
    if (openDraws.erase(draw) == 0)
        openDraws.insert(draw);
    ShowLines();
}

void GashaHistoryDialogNode::UpdateItem(int index) {
    const Ref<GashaHistoryDialog> dialog = GetGameObject().GetInParent<GashaHistoryDialog>();
    const GashaHistoryDialog::Line& line = dialog->LineAt(index);
    const GashaItemHistory& past = dialog->DrawAt(line.draw);
    draw = line.draw;
    const bool isHeader = line.item == GashaHistoryDialog::Line::NONE;
    header->GetGameObject().SetActive(isHeader);
    content->SetActive(!isHeader);
    if (isHeader) {
        const Item& cost = past.consumeItem;
        costIcon->Setup(cost.categoryId, cost.itemId, cost.itemCount, false, false);
        GashaName->SetText(NameOf(past));
        TimeLabel->SetText(TimeFunction::GetString(past.gashaDatetime));
        arrow->sprite = dialog->IsOpen(draw) ? "marks/up" : "marks/down";
    } else {
        const Item& item = past.gashaItemList.at(line.item).gashaItem1;
        itemIcon->Setup(item.categoryId, item.itemId, item.itemCount, false, false);
        ItemLabel->SetText(NameOf(item));
    }
}

void GashaHistoryDialogNode::OnSelect() {
    GetGameObject().GetInParent<GashaHistoryDialog>()->OnSelect(draw);
}
