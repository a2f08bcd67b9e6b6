#include "scenes/shops/UseFlows.hpp"

#include "data/ItemParameter.hpp"
#include "data/MasterDataManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/dialogs/AskToSpend.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

using master::ItemCategory;

namespace {

std::int64_t Owned(int currency) {
    return ItemParameter::GetItemNum(currency, 0);
}

/// With a message that fits any use, if there is none.
Question Ask(Spending spending) {
    if (spending.message.empty())
        spending.message = Localized(
            "COM_9016", {ItemParameter::GetItemName(spending.itemType, 0), Utility::NumberText(spending.cost)});
    return AskToSpend(spending);
}

Routine StoneProc(StoneUseFlow::Data data, CallbackOf<StoneUseFlow::State> ended) {
    using enum StoneUseFlow::State;
    if (Owned(ItemCategory::STONE) >= data.costStone) {
        const Question sure = Ask(
            {.itemType = ItemCategory::STONE, .cost = data.costStone, .title = data.title, .message = data.message});
        co_yield sure;
        ended(sure.IsYes() ? END_ENABLE : END_CANCEL);
        co_return;
    }
    const Question shop = Question::In([](CommonDialog& dialog) {
        dialog.SetWarining();
        dialog.SetupYesNo(Localized("COM_9030"));
        dialog.SetupLeftButton(Localized("COM_5403"));
        dialog.SetupRightButton(Localized("COM_5424"));
    });
    co_yield shop;
    ended(shop.IsYes() ? END_SHOP : END_CANCEL);
}

Routine ZenyProc(ZenyUseFlow::Data data, CallbackOf<ZenyUseFlow::State> ended) {
    using enum ZenyUseFlow::State;
    const std::int64_t zeny = Owned(ItemCategory::ZENY);
    if (zeny >= data.costZeny) {
        const Question sure = Ask({.itemType = ItemCategory::ZENY, .cost = data.costZeny});
        co_yield sure;
        ended(sure.IsYes() ? END_USE_ZENY : END_CANCEL);
        co_return;
    }
    const std::int32_t stones = ZenyUseFlow::StonesFor(data.costZeny - zeny);
    const char* const text = data.type == ZenyUseFlow::Data::SceneType::SOUL_BOOST ? "SLB_1007" : "COM_9017";
    AnswerOf<StoneUseFlow::State> state;
    if (stones > 0)
        co_yield StoneProc({stones, "",
                            Localized(text, {ItemParameter::GetItemName(ItemCategory::STONE, 0),
                                             Utility::NumberText(zeny), std::int64_t(stones)})},
                           state.Hand());
    ended(!state || *state == StoneUseFlow::State::END_CANCEL ? END_CANCEL
          : *state == StoneUseFlow::State::END_SHOP           ? END_SHOP
                                                              : END_USE_STONE);
}

}

void StoneUseFlow::SettingFlow(Data data, CallbackOf<State> ended) {
    SceneRoot::Instance()->StartCoroutine(StoneProc(std::move(data), std::move(ended)));
}

void ZenyUseFlow::SettingFlow(Data data, CallbackOf<State> ended) {
    SceneRoot::Instance()->StartCoroutine(ZenyProc(data, std::move(ended)));
}

std::int32_t ZenyUseFlow::StonesFor(std::int64_t missingZeny) {
    const std::int32_t rate = MasterDataManager::SettingNumber("zeny_exchange_rate");
    if (rate <= 0) {
        Log("zeny_exchange_rate", std::to_string(rate));
        return 0;
    }
    return std::int32_t((missingZeny + rate - 1) / rate);
}
