#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "shell/dialogs/Question.hpp"

using namespace Zephyk::Api;

namespace {

/// The flow itself tells how the server refused.
template <class Reply>
OnFailure<Reply> To(CallbackOf<const std::string&> refused) {
    return Free([refused](const Reply& reply) {
        constexpr int STILL_REGISTERED = 701;
        const std::string code = Format("TK1{0:00000}-{1:0000}",
                                        {std::int64_t(reply.resultStatus), std::int64_t(std::int16_t(Reply::CmdId))});
        refused(reply.resultStatus == STILL_REGISTERED ? Localized("TIT_2105") : Localized("TIT_0712", {code}));
        return AfterRefusal::GoOn;
    });
}

}

Routine AccountCooperationDialog::RegistryProc(Callback unlinked) {
    constexpr std::uint8_t ROM_REGION = 1;
    const std::string service = Localized("TIT_2100");
    AnswerOf<GetSnsListResponse> links;
    co_yield ClientRequest::GetSnsList(links.Hand());
    if (!links)
        co_return; // the player has been told
    const bool isLinked = (std::int32_t(links->snsListType) & std::int32_t(SnsListType::Hvr)) != 0;
    AnswerOf<std::string> code;
    co_yield CommonFlow(isLinked, code.Hand());
    if (!code)
        co_return;

    AnswerOf<std::string> refusal;
    Answer done;
    const auto succeed = [done = done.Hand()](const auto&) { done(); };
    if (isLinked) {
        const Question sure = Question::YesNo(Localized("TIT_1003", {service}));
        co_yield sure;
        if (!sure.IsYes())
            co_return;
        co_yield ClientRequest::UnregisterSnsId({.snsT = SnsType::Hvr}, Free(succeed),
                                                To<UnregisterSnsIdResponse>(refusal.Hand()));
    } else {
        co_yield ClientRequest::RegisterHvrId({.romRegion = ROM_REGION, .code = {*code}}, Free(succeed),
                                              To<RegisterHvrIdResponse>(refusal.Hand()));
    }
    if (!refusal && !done.HasCome())
        co_return; // he has been told that nobody answered
    if (!refusal)  // before the notice, over which the game may be ended
        co_yield MissionManager::Instance()->RequestSNS();
    co_yield Question::Notice(refusal ? *refusal : Localized(isLinked ? "TIT_1004" : "TIT_0405", {service}));
    if (isLinked && !refusal)
        unlinked();
}

/// Whoever has unlinked may link anew.
Routine AccountCooperationDialog::RegistryOpen() {
    for (bool isAgain = true; isAgain;) {
        Answer unlinked;
        co_yield RegistryProc(unlinked.Hand());
        isAgain = unlinked.HasCome();
    }
}
