#include "scenes/online/DoubtedVictory.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "requests/ClientRequest.hpp"

using namespace Zephyk::Api;

Routine DoubtedVictory::Find(CallbackOf<const DoubtedVictory&> found) {
    AnswerOf<GetOnlineBattleHistoryResponse> reply;
    co_yield ClientRequest::GetOnlineBattleHistory(
        reply.Hand(), Free([](const GetOnlineBattleHistoryResponse&) { return AfterRefusal::GoOn; }));
    if (!reply)
        co_return;
    Saved::Online& known = UserDataRoot::Instance()->localSaveData->onlineData;
    std::size_t battle = known.Results().size();
    for (const OnlineBattleHistory& told : reply->OnlineBattleHistoryList) {
        if (told.battleType != std::int16_t(OnlineBattleType::Rating))
            continue;
        if (battle-- == 0)
            co_return;
        if (known.Results()[battle] != std::uint8_t(BattleResultForZephykApi::Win) ||
            told.battleResult != std::int16_t(BattleResultForZephykApi::Draw))
            continue;
        known.TakeBackVictory(battle);
        co_yield known.SaveProc();
        co_return found({told.enemyPlayerName.Text(), battle + 1 == known.Results().size()});
    }
}

Routine DoubtedVictory::FindAndTell() {
    AnswerOf<DoubtedVictory> doubted;
    co_yield Find(doubted.Hand());
    if (doubted)
        co_yield Tell(doubted->name);
}

Question DoubtedVictory::Tell(const std::string& name) {
    return Question::In([text = Localized("ONL_0024", {name})](CommonDialog& dialog) {
        dialog.SetPlainText();
        dialog.SetupNotice(text);
    });
}
