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
    constexpr std::array FORGOTTEN{
        StatusCode::ERROR_ENEMY_UID_DO_NOT_SPECIFY,       StatusCode::ERROR_RATING_NO_HAVE_CHARACTER,
        StatusCode::ERROR_RATING_UNUSABLE_CHARACTER,      StatusCode::ERROR_ENEMY_UID_OWN,
        StatusCode::ERROR_RATING_SESSION_KEY_DISCORDANCE, StatusCode::ERROR_RATING_SESSION_KEY_USED,
        StatusCode::ERROR_RATING_BATTLE_RESULT_UNKNOWN,   StatusCode::ERROR_RATING_NO_CURRENT_SEASON,
        StatusCode::ERROR_RATING_NO_REWARD_IN_TABLE,      StatusCode::ERROR_RATING_NO_PARTY_CHARA_USE,
        StatusCode::ERROR_RATING_NO_CHARA_SELECTED,       StatusCode::ERROR_RATING_NO_ENEMY_USER_INFO,
        StatusCode::ERROR_RATING_NO_ENEMY_CHARA_INFO,     StatusCode::ERROR_RATING_START_HISTORY_NOT_FOUND,
        StatusCode::ERROR_ONLINE_BATTLE_TYPE_INCORRECT,   StatusCode::ERROR_ONLINE_BATTLE_TYPE_NOT_MATCH,
        StatusCode::ERROR_RANKING_ILLEGAL_PAGE_NUMBER,    StatusCode::ERROR_RANKING_NO_ENTRY,
        StatusCode::ERROR_RANKING_PLAYER_NO_ENTRY,        StatusCode::ERROR_RANKING_USER_DATA_NOT_FOUND,
        StatusCode::ERROR_RATING_NO_PREV_SEASON};
    return std::ranges::count(FORGOTTEN, status) > 0;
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

}

bool UntoldBattles::HasRated() {
    return Saves().onlineData.ExistsSession() && !UserDataRoot::Instance()->runState.areRatedBattlesClosed;
}

Routine UntoldBattles::TellRated() {
    if (!HasRated())
        co_return;
    AnswerOf<BattleResultForZephykApi> told;
    co_yield TellServer(&Saves().onlineData, ClientRequest::GetResultRatingBattle, told.Hand());
    if (!told)
        co_return;
    if (*told == BROKEN_OFF)
        co_yield Question::Notice(Localized("ONL_0026"));
    co_yield ItemGetFlow::Show(
        {.itemResultTag = ItemParameter::TAG_RATING_BATTLE_REWARD, .customDialogMessage = Localized("ONL_0413")});
}

Routine UntoldBattles::TellFriendly() {
    Saved::Friend& record = Saves().friendData;
    if (record.SessionKey().empty())
        co_return;
    AnswerOf<BattleResultForZephykApi> told;
    co_yield TellServer(&record, ClientRequest::GetResultFriendBattle, told.Hand());
    if (told && *told == BROKEN_OFF)
        co_yield Question::Notice(Localized("ONL_0027"));
}
