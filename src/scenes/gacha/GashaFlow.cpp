// From the price of a draw to its film.

#include "data/ItemParameter.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/gacha/GachaBonusDialog.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/AskToSpend.hpp"
#include "shell/util/Utility.hpp"

using master::ItemCategory;
using Zephyk::Api::ExecuteGashaResponse;

namespace {

struct Price {
    std::string name;
    std::int64_t cost = 0, owned = 0;
    bool isStones = false;

    explicit Price(const gasha_pack& pack)
        : cost(pack.consume_item_num), isStones(pack.consume_item_type == ItemCategory::STONE) {
        if (cost == 0)
            return; // then it may be of no category
        name = ItemParameter::GetItemName(pack.consume_item_type, pack.consume_item_id);
        owned = ItemParameter::GetItemNum(pack.consume_item_type, pack.consume_item_id);
    }
    bool IsPayable() const { return owned >= cost; }
};

Question AskForFree(const gasha_series& series, const gasha_pack& pack) {
    const std::string name = GashaFunction::GetGashaSeriesName(series);
    const std::string text = GashaFunction::GetFlavor(pack) + "\n\n" +
                             Localized("GSH_0101", {std::int64_t(GashaFunction::GetLotteryNum(pack))});
    return Question::In([=](CommonDialog& dialog) { dialog.SetupYesNo(name, text); });
}

Question AskForPrice(const gasha_series& series, const gasha_pack& pack, const Price& price) {
    return AskToSpend({.itemType = pack.consume_item_type,
                       .itemId = pack.consume_item_id,
                       .cost = price.cost,
                       .title = GashaFunction::GetGashaSeriesName(series),
                       .message = GashaFunction::GetFlavor(pack) + "\n\n" +
                                  Localized("GSH_0100", {price.name, Utility::NumberText(price.cost),
                                                         std::int64_t(GashaFunction::GetLotteryNum(pack))})});
}

}

/// Who lacks stones hears of it only once he wants to pay, since he can get some then.
Routine GashaFunction::GoGasha(gasha_series series, gasha_pack pack, Zephyk::Api::GashaInfo info, Refused refused) {
    const bool isFree = pack.consume_item_num == 0;
    const Price price(pack);
    if (info.limitDrawCount >= 1 && info.currentDrawCount >= info.limitDrawCount) {
        co_yield Question::Warning(Localized("GSH_0700"));
        co_return;
    }
    if (!isFree && !price.isStones && !price.IsPayable()) {
        co_yield Question::Warning(Localized("GSH_0701", {price.name}));
        co_return;
    }
    const Question sure = isFree ? AskForFree(series, pack) : AskForPrice(series, pack, price);
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    if (isFree || price.IsPayable())
        co_yield ExecuteGasha(series.gasha_series_id, pack.gasha_pack_id, refused);
    else
        StoryFunction::GoShopDialog({});
}

Routine GashaFunction::ExecuteGasha(std::int32_t seriesId, std::int32_t packId, Refused refused) {
    const InputHold hold;
    AnswerOf<ExecuteGashaResponse> reply;
    const CallbackOf<const ExecuteGashaResponse&> keep = reply.Hand();
    co_yield ClientRequest::ExecuteGasha(packId,
                                         Free([keep](bool, const ExecuteGashaResponse& given) { keep(given); }));
    if (!reply)
        co_return;
    if (reply->resultStatus != 0) {
        refused(*reply);
        co_return;
    }
    co_yield GachaProduction::ShowProc(seriesId, *reply, false);
}

void GashaFunction::GoOmake(std::int32_t rewardPackId) {
    OpenDialog<GachaBonusDialog>([rewardPackId](GachaBonusDialog& dialog) { dialog.Setup(rewardPackId); });
}
