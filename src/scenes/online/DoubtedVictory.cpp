#include "scenes/online/DoubtedVictory.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "requests/ClientRequest.hpp"

using namespace Zephyk::Api;

Routine DoubtedVictory::Find(CallbackOf<const DoubtedVictory&> found) {
    constexpr auto WON = BattleResultForZephykApi::Win;
    constexpr auto BROKEN_OFF = BattleResultForZephykApi::Unjust; // of which only one of both may know
    AnswerOf<GetOnlineBattleHistoryResponse> reply;
    co_yield ClientRequest::GetOnlineBattleHistory(
        reply.Hand(), Free([](const GetOnlineBattleHistoryResponse&) { return AfterRefusal::GoOn; }));
    if (!reply)
        co_return;
    Saved::Online& known = Saves().onlineData;
    std::size_t battle = known.Results().size();
    for (const OnlineBattleHistory& told : reply->OnlineBattleHistoryList) {
        const auto result = BattleResultForZephykApi(told.battleResult);
        if (told.battleType != std::int16_t(OnlineBattleType::Rating) || result == BROKEN_OFF)
            continue;
        while (battle > 0 && known.Results()[battle - 1] == std::uint8_t(BROKEN_OFF))
            battle--;
        if (battle-- == 0)
            co_return;
        const bool isGhost = told.enemyUserId < 0; // which claims no victories
        if (known.Results()[battle] != std::uint8_t(WON) || result == WON || isGhost)
            continue;
        known.TakeBackVictory(battle, result);
        co_yield known.SaveProc();
        co_return found({told.enemyPlayerName.Text(), result, battle + 1 == known.Results().size()});
    }
}

Routine DoubtedVictory::FindAndTell() {
    AnswerOf<DoubtedVictory> doubted;
    co_yield Find(doubted.Hand());
    if (doubted)
        co_yield doubted->Tell();
}

Question DoubtedVictory::Tell() const {
    return Question::In([text = Localized("ONL_0024", {name})](CommonDialog& dialog) {
        dialog.SetPlainText();
        dialog.SetupNotice(text);
    });
}
