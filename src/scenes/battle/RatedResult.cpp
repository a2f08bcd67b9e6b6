// How a battle against another player ended, and what it changes in the player's rating.

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "scenes/battle/BattleResultStory.hpp"

using namespace Zephyk::Api;

/// Shown as a battle of the story that brought nobody experience.
Routine BattleResultStory::LoadRatedProc() {
    const UserDataRoot& player = *UserDataRoot::Instance();
    const Mirror::Online::BattleInfo& fought = player.userData->onlineData.battleInfo;
    battleName->UpdateLocalize("ONL_0413");
    difficultyName->SetText(fought.enemyUserName);
    co_yield ClientRequest::GetResultRatingBattle({.battleResult = input.result,
                                                   .koCharacterIdList = fought.koCharacterIds,
                                                   .sessionInfo = player.sessionInfo,
                                                   .missionUploadPageCnt = input.missionUploadPageCnt,
                                                   .nonce = TimeFunction::NowUnixTime()},
                                                  Bound(this, [this](const auto& told) { rating = told; }));
    reply.friendshipPoint = rating.friendshipPoint;
    reply.zenyGainInfo = rating.zenyGainInfo;
    for (const FriendshipPointStatus& one : rating.friendshipPoint)
        if (const auto unit = player.userData->unit.GetUnit(one.characterId))
            reply.experienceInfoList.push_back({.id = std::int16_t(one.characterId), .experience = unit->exp});
    for (const RewardResult& reward : rating.ratingBattleBasicReward)
        reply.storyBattleBasicReward.push_back({.item = reward.item});
    ShowGains();
    ShowRewards();
    ShowRating();
}

/// Bonuses are only for who hasn't lost, and not for the games that decide on a promotion.
void BattleResultStory::ShowRating() {
    struct Line {
        std::string subject;
        std::int64_t value;
        std::string format = "{0:+#,0;-#,0;0}";
    };
    enum class Promotion { None, Start, Now, Succeeded, Failed };
    constexpr std::int32_t FACTOR = 10000; // the boost is a factor, times this
    const bool hasBonus =
        (input.result == BattleResultForZephykApi::Win || input.result == BattleResultForZephykApi::Draw) &&
        Promotion(rating.promotionBattleStatus) <= Promotion::Start;
    std::vector<Line> lines{{Localized("ONL_0420"), rating.baseResultPoint}};
    if (hasBonus && rating.trendBonusPoint > 0)
        lines.push_back({Localized("ONL_0421"), rating.trendBonusPoint});
    if (hasBonus && rating.boostBonusPoint > FACTOR)
        lines.push_back({Localized("ONL_0422"), 0, Format("×{0:F2}", {double(rating.boostBonusPoint) / FACTOR})});
    lines.push_back({Localized("ONL_0423"), rating.afterRate, "{0:#,0} RP"});
    scores.Show(scoreItem, lines, [](ExpCounter& row, const Line& line) {
        row.subject->SetText(line.subject);
        row.countUp->Setting(line.value, line.format);
    });
    totalScore->Setting(0, "{0:+#,0;-#,0;0} RP");
    ShowRank();
}

void BattleResultStory::ShowRank() {
    newRank->SetActive(rating.rankDelta != 0);
    rankIcon->Setup(rating.afterRank);
    rankArrow->sprite = rating.rankDelta > 0 ? "marks/up" : "marks/down";
    rankName->SetText(OnlineFunction::GetRankName(rating.afterRank));
    const std::int32_t next = OnlineFunction::GetNextRp(rating.afterRank, rating.afterRate);
    nextRank->SetText(next < 0 ? "" : Format("{0} {1:#,0}", {Localized("ONL_0412"), next}));
}

Routine BattleResultStory::RatingProc() {
    co_yield Reveal(scoreBlock);
    totalScore->Play(0, rating.totalGainPoint);
    co_yield WaitForNext();
    co_yield Leave({scoreBlock});
}
