#include "data/DataBaseRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/Inks.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/shops/Shop.hpp"
#include "scenes/story/RecoveryMethodDialogs.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/AskToSpend.hpp"
#include "shell/framework/SceneRoot.hpp"

using master::ItemCategory;
using Way = StaminaRecovery::Way;

namespace {

// The refusals that the player is told of here
constexpr std::int16_t ALREADY_MAX = Zephyk::Api::StatusCode::ERROR_OVER_STAMINA_MAX,
                       EXPIRED = Zephyk::Api::StatusCode::ERROR_RECOVER_ITEM_PERIOD_AFTER;

std::string InReserve(std::int32_t amount) {
    return "\n\n" + Highlighted(Localized("CMN_0209", {amount}));
}

std::int32_t Stones() {
    return Player().item.Stones();
}

Question ConfirmTank(std::int32_t amount) {
    return Question::YesNo(Localized("CMN_0208") + InReserve(amount));
}

Question ConfirmItem(const StaminaRecovery& recovery) {
    const std::string name = ItemParameter::GetItemName(ItemCategory::STAMINA_RECOVER, recovery.itemId);
    const auto item = item_stamina_recover::GetData(recovery.itemId);
    const std::int64_t points = std::int64_t(item ? item->recover_point : 0) * recovery.amount;
    return AskToSpend({.itemType = ItemCategory::STAMINA_RECOVER,
                       .itemId = recovery.itemId,
                       .cost = recovery.amount,
                       .message = Localized("CMN_0207", {name, recovery.amount, FormatNumber(points, "N0")})});
}

Question ConfirmStones(std::int32_t price) {
    return AskToSpend({.itemType = ItemCategory::STONE,
                       .cost = price,
                       .message = Localized("CMN_0206", {FormatNumber(std::int64_t(price), "N0"),
                                                         MasterDataManager::CommonSetting("st_recover_point")})});
}

Question Confirm(const StaminaRecovery& recovery) {
    return recovery.way == Way::Tank   ? ConfirmTank(recovery.amount)
           : recovery.way == Way::Item ? ConfirmItem(recovery)
                                       : ConfirmStones(recovery.amount);
}

/// Answers 0, or the refusal that the player still has to be told. Whatever else fails has been told, and brings none.
Routine Recover(StaminaRecovery recovery, CallbackOf<std::int16_t> answer) {
    const InputHold hold;
    const bool isItem = recovery.way == Way::Item;
    co_yield ClientRequest::RecoverStamina({.isUseStone = recovery.way == Way::Stones,
                                            .useItemId = isItem ? recovery.itemId : -1,
                                            .useItemCount = isItem ? recovery.amount : 0,
                                            .nonce = NewNonce()},
                                           Free([answer](const Zephyk::Api::RecoverStaminaResponse&) { answer(0); }),
                                           Free([answer](const Zephyk::Api::RecoverStaminaResponse& refusal) {
                                               const std::int16_t reason = refusal.resultStatus;
                                               if (reason != ALREADY_MAX && reason != EXPIRED)
                                                   return AfterRefusal::TellPlayer;
                                               if (reason == ALREADY_MAX) // the server knows better
                                                   Player().common.stamina.recoveryTime = 0;
                                               answer(reason);
                                               return AfterRefusal::GoOn;
                                           }));
}

Routine GoShopProc(Callback closed) {
    const Question shop = Question::In([](CommonDialog& dialog) {
        dialog.SetupYesNo(Localized("CMN_0213"));
        dialog.SetupLeftButton(Localized("CMN_0100"));
        dialog.SetupRightButton(Localized("CMN_0101"));
    });
    co_yield shop;
    if (shop.IsYes())
        co_yield GoTo(Shop::TAG);
    closed();
}

}

void StoryFunction::RecoverStamina(Callback goNext) {
    SceneRoot::Instance()->StartCoroutine(RecoverStaminaProp(std::move(goNext)));
}

void StoryFunction::WithStamina(std::int32_t cost, Callback goNext) {
    if (Player().common.stamina.GetCurrentStaminaValue() >= cost)
        goNext();
    else if (!goNext.IsOrphaned())
        RecoverStamina(Free([=] { WithStamina(cost, goNext); }));
}

void StoryFunction::GoShopDialog(Callback closed) {
    SceneRoot::Instance()->StartCoroutine(GoShopProc(std::move(closed)));
}

/// Whoever declines chooses again; whoever closes the choice is done. A battle may cost more than anybody can have.
Routine StoryFunction::RecoverStaminaProp(Callback goNext) {
    if (Player().common.stamina.GetCurrentStaminaValue() >= Player().common.stamina.staminaMax)
        co_yield Question::Warning(Localized("CMN_0212"));
    while (Player().common.stamina.GetCurrentStaminaValue() < Player().common.stamina.staminaMax) {
        AnswerOf<StaminaRecovery> chosen;
        co_yield Question::In<RecoveryMethodSelectDialog>(
            [choose = chosen.Hand()](RecoveryMethodSelectDialog& dialog) { dialog.Setup(choose); });
        if (!chosen)
            co_return;
        if (chosen->way == Way::Item) {
            AnswerOf<std::int32_t> count;
            co_yield Question::In<RecoveryMethodCountDialog>(
                [id = chosen->itemId, use = count.Hand()](RecoveryMethodCountDialog& dialog) {
                    dialog.Setup(id, use);
                });
            if (!count)
                continue;
            chosen->amount = *count;
        }
        const Question sure = Confirm(*chosen);
        co_yield sure;
        if (!sure.IsYes())
            continue;
        if (chosen->way == Way::Stones && Stones() < chosen->amount) {
            GoShopDialog({});
            co_return;
        }

        const std::int32_t before = Player().common.stamina.GetCurrentStaminaValue();
        AnswerOf<std::int16_t> refusal;
        co_yield Recover(*chosen, refusal.Hand());
        if (!refusal)
            co_return;
        if (*refusal == EXPIRED) {
            co_yield Question::Notice(Localized("CMN_0216"));
            SceneRoot::Instance()->ForceTitleBack();
            co_return;
        }
        if (*refusal == ALREADY_MAX) {
            co_yield Question::In([isGoingOn = bool(goNext)](CommonDialog& dialog) {
                dialog.SetWarining();
                dialog.SetupNotice(Localized("CMN_0212"));
                if (isGoingOn)
                    dialog.SetupCenterButton(Localized("STR_0310"));
            });
        } else {
            const std::int32_t gain = Player().common.stamina.GetCurrentStaminaValue() - before;
            const std::int32_t left = Player().common.stamina.tankValue;
            co_yield Question::Notice(Localized("CMN_0210", {gain}) + (left > 0 ? InReserve(left) : ""));
        }
        goNext();
        co_return;
    }
}
