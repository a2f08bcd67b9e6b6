// What a battle against another player brings, and what it changes in the player's rating.

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/ResultRows.hpp"
#include "scenes/battle/ResultSource.hpp"
#include "scenes/online/PromotionNews.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

using namespace Zephyk::Api;

namespace {

using Reply = GetResultRatingBattleResponse;

std::string Signed(std::int64_t value) {
    return value > 0 ? "+{0}" : "{0}";
}

/// The same request again brings the same reply.
template <class Record>
Routine NoteProc(Record* record, BattleOutcome outcome) {
    if (record->Result().nonce == 0)
        record->SetResult({.battleResult = outcome.result,
                           .koCharacterIdList = Player().onlineData.battleInfo.koCharacterIds,
                           .nonce = NewNonce()},
                          outcome.missions);
    co_yield record->SaveProc();
}

class RatedResult : public ResultSource {
public:
    using ResultSource::ResultSource;

    Routine Note() override { return NoteProc(&Saves().onlineData, outcome); }

    Routine Load() override {
        spoils.battleName = Localized("ONL_0413");
        spoils.difficultyName = Player().onlineData.battleInfo.enemyUserName;
        co_yield Note();
        AnswerOf<Reply> answer;
        co_yield ClientRequest::GetResultRatingBattle(Saves().onlineData.Missions(), Saves().onlineData.Result(),
                                                      answer.Hand());
        if (!answer)
            co_return;
        reply = *answer;
        Take();
    }
    Routine TellNews() const override { co_yield PromotionNews::TellResult(reply); }

    const char* RewardTag() const override { return ItemParameter::TAG_RATING_BATTLE_REWARD; }

    void Leave(bool) const override { SceneRoot::Instance()->StartCoroutine(BattleExit::GoOnline(true)); }

private:
    /// Nobody gains experience there, and coins only as a reward.
    void Take() {
        spoils.gain = "ONL_0414";
        spoils.hasCoins = false;
        spoils.friendships = reply.friendshipPoint;
        for (const FriendshipPointStatus& one : reply.friendshipPoint)
            if (const auto unit = Player().unit.GetUnit(one.characterId))
                spoils.characters.emplace_back(
                    [one, exp = unit->exp](StoryResultCharacterItem& item) { item.Setup(one, exp); });
        for (const RewardResult& reward : reply.ratingBattleBasicReward)
            spoils.rewards.push_back({.item = reward.item});
        if (outcome.wasAway)
            spoils.noReward = "ONL_0416";
        else if (!outcome.IsWon() && outcome.result != BattleResultForZephykApi::Draw)
            spoils.noReward = "ONL_0415";
        if (reply.afterRate != 0 || reply.totalGainPoint != 0) // else there would be nothing but zeros
            TakeRating();
    }

    /// Bonuses are only for who hasn't lost, and not for the games that decide on a promotion. The rank is told when it
    /// has changed.
    void TakeRating() {
        using enum PromotionNews::Status;
        constexpr std::int32_t FACTOR = 10000; // the boost is a factor, times this
        const auto status = PromotionNews::Status(reply.promotionBattleStatus);
        const bool hasBonus = (outcome.IsWon() || outcome.result == BattleResultForZephykApi::Draw) && status <= Start;
        const char* const reason = status == None ? "ONL_0420" : status == Start ? "ONL_0424" : "ONL_0700";
        spoils.scores = {{Localized(reason), reply.baseResultPoint, Signed(reply.baseResultPoint)}};
        if (hasBonus && reply.trendBonusPoint > 0)
            spoils.scores.push_back({Localized("ONL_0421"), reply.trendBonusPoint, Signed(reply.trendBonusPoint)});
        if (hasBonus && reply.boostBonusPoint > FACTOR)
            spoils.scores.push_back(
                {Localized("ONL_0422"), 0, Format("×{0:F2}", {double(reply.boostBonusPoint) / FACTOR})});
        spoils.scores.push_back({Localized("ONL_0423"), reply.afterRate});
        spoils.total = reply.totalGainPoint;
        spoils.totalFormat = Localized("ONL_0008", {Signed(reply.totalGainPoint)});
        if (reply.rankDelta == 0)
            return;
        const std::int32_t next = OnlineFunction::GetNextRp(reply.afterRank, reply.afterRate);
        spoils.newRank = {.rank = reply.afterRank,
                          .isHigher = reply.rankDelta > 0,
                          .name = OnlineFunction::GetRankName(reply.afterRank),
                          .next = next < 0 ? "" : Localized("ONL_0412") + " " + Utility::NumberText(next)};
    }

    Reply reply;
};

/// Friends fight for nothing, and go on together if they can.
class FriendResult : public ResultSource {
public:
    using ResultSource::ResultSource;

    Routine Note() override { return NoteProc(&Saves().friendData, outcome); }

    Routine Load() override {
        co_yield Note();
        co_yield ClientRequest::GetResultFriendBattle(Saves().friendData.Missions(), Saves().friendData.Result());
    }

    const char* RewardTag() const override { return ""; }

    void Leave(bool isAgain) const override {
        SceneRoot::Instance()->StartCoroutine(isAgain ? BattleExit::FightAgain(*outcome.friendRole)
                                                      : BattleExit::GoToFriends());
    }
};

}

std::shared_ptr<ResultSource> ResultSource::OfPlayers(const BattleOutcome& outcome) {
    if (outcome.friendRole)
        return std::make_shared<FriendResult>(outcome);
    return std::make_shared<RatedResult>(outcome);
}
