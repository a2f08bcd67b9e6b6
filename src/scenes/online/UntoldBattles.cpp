#include "scenes/online/UntoldBattles.hpp"

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "shell/dialogs/Question.hpp"

#include <algorithm>
#include <array>

using namespace Zephyk::Api;

namespace {

constexpr auto BROKEN_OFF = BattleResultForZephykApi::Unjust;

/// The server knows nothing of the battle any more, or never will.
bool IsForgotten(std::int16_t status) {
    constexpr std::array FORGOTTEN{18300, 18301, 18302, 18304, 18305, 18306, 18307, 18308, 18312, 18313, 18314,
                                   18315, 18316, 18317, 18318, 18319, 18321, 18324, 18325, 18330, 18335};
    return std::ranges::count(FORGOTTEN, int(status)) > 0;
}

void Forget(Saved::Online& record) {
    record.ClearSession();
}

void Forget(Saved::Friend& record) {
    record.SetSessionKey("");
}

/// What was decided stays so. Whatever else the server refuses it may take the next time: meanwhile nobody is kept from
/// home, nor told of it each time that he comes there.
template <class Record, class Call>
Routine TellServer(Record* record, Call call, CallbackOf<BattleResultForZephykApi> told) {
    auto result = record->Result();
    if (result.nonce == 0) {
        result.battleResult = BROKEN_OFF;
        result.nonce = NewNonce();
    }
    co_yield call(record->Missions(), result, Free([told, how = result.battleResult](const auto&) { told(how); }),
                  Free([record](const auto& refusal) {
                      if (IsForgotten(refusal.resultStatus)) {
                          Forget(*record);
                          record->Save();
                      }
                      return AfterRefusal::GoOn;
                  }));
}

Routine TellPlayer(AnswerOf<BattleResultForZephykApi> told) {
    if (!told)
        co_return;
    if (*told == BROKEN_OFF)
        co_yield Question::Notice(Localized("ONL_0019"));
    co_yield ItemGetFlow::Show(
        {.itemResultTag = ItemParameter::TAG_RATING_BATTLE_REWARD, .customDialogMessage = Localized("ONL_0413")});
}

}

bool UntoldBattles::HasRated() {
    return UserDataRoot::Instance()->localSaveData->onlineData.ExistsSession() &&
           !UserDataRoot::Instance()->runState.areRatedBattlesClosed;
}

Routine UntoldBattles::Tell() {
    LocalSaveData& saved = *UserDataRoot::Instance()->localSaveData;
    if (HasRated()) {
        AnswerOf<BattleResultForZephykApi> told;
        co_yield TellServer(&saved.onlineData, ClientRequest::GetResultRatingBattle, told.Hand());
        co_yield TellPlayer(told);
    }
    if (!saved.friendData.SessionKey().empty()) {
        AnswerOf<BattleResultForZephykApi> told;
        co_yield TellServer(&saved.friendData, ClientRequest::GetResultFriendBattle, told.Hand());
        co_yield TellPlayer(told);
    }
}
