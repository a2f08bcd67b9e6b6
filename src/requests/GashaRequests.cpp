#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "requests/ApiCalls.hpp"
#include "requests/SaveSteps.hpp"
#include "shell/dialogs/Question.hpp"

using namespace Zephyk::Api;
using master::ItemCategory;

namespace {

/// The draw isn't offered any more, or not to this player. Asked again, the server would say the same.
bool IsRefused(std::int16_t status) {
    return status >= StatusCode::ERROR_INVALID_TERM_GASHA_PACK && status <= StatusCode::ERROR_NO_GASHA_TICKET;
}

Routine TellThatItIsOver() {
    co_yield Question::Warning(Localized("GSH_0702"));
}

}

ICommand ApiCalls::GetGashaInfo(OnSucceeded<GetGashaInfoResponse> onSucceeded,
                                OnFailure<GetGashaInfoResponse> onFailure) {
    return ApiCall<GetGashaInfoRequest, GetGashaInfoResponse, GASHA>()(std::move(onSucceeded), std::move(onFailure));
}

ICommand ApiCalls::ExecuteGasha(const ExecuteGashaRequest& request, OnSucceeded<ExecuteGashaResponse> onSucceeded,
                                OnFailure<ExecuteGashaResponse> onFailure) {
    return ApiCall<ExecuteGashaRequest, ExecuteGashaResponse, GASHA>()(request, std::move(onSucceeded),
                                                                       std::move(onFailure));
}

Routine ApiCalls::GetGashaInfo(CallbackOf<const std::vector<GashaInfo>&> callback) {
    co_yield GetGashaInfo(Free([=](const GetGashaInfoResponse& reply) { callback(reply.gashaInfoList); }),
                          Free([=](const GetGashaInfoResponse&) {
                              callback({});
                              return AfterRefusal::TellPlayer;
                          }));
}

Routine ApiCalls::ExecuteGasha(std::int32_t id, CallbackOf<bool, const ExecuteGashaResponse&> callback) {
    AnswerOf<ExecuteGashaResponse> refusal;
    const CallbackOf<const ExecuteGashaResponse&> refuse = refusal.Hand();
    co_yield ExecuteGasha({.gashaId = id, .nonce = NewNonce()},
                          Free([=](const ExecuteGashaResponse& reply) { callback(true, reply); }),
                          Free([refuse](const ExecuteGashaResponse& reply) {
                              if (IsRefused(reply.resultStatus))
                                  refuse(reply);
                              return TellPlayerIf(!IsRefused(reply.resultStatus));
                          }));
    if (!refusal)
        co_return;
    if (refusal->resultStatus == StatusCode::ERROR_NO_GASHA_TICKET)
        co_yield GetUserGashaTicket(); // another device has used it
    co_yield TellThatItIsOver();
    callback(false, *refusal);
}

void AddGashaSteps(SaveSteps& steps) {
    steps.On([](UserData&, const ExecuteGashaResponse& reply) {
        CheckMissions();
        if (const ItemIns& paid = reply.consumeItem; paid.itemType != ItemCategory::None)
            SetCount(paid.itemType, paid.itemId, paid.itemNum); // first, since the draw may bring more of it
        NoteGains(ItemParameter::TAG_GASHA_REWARD, reply.gashaRewardList);
        NoteGains(ItemParameter::TAG_GASHA_OMAKE, reply.bonusItemList);
    });
}
