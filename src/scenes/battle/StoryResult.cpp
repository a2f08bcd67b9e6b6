// What battles of the story bring, and those of ranking events.

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/master/RankEventGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryRows.hpp"
#include "scenes/account/ReviewDialog.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/ResultRows.hpp"
#include "scenes/battle/ResultSource.hpp"
#include "scenes/demo/MainDemoPlay.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

using Reply = GetResultStoryBattleResponse;

/// The challenges as the server writes them: a decimal number of ones and zeros, the first one last.
std::int32_t ToDigits(const std::array<bool, 3>& challenges) {
    std::int32_t digits = 0;
    for (std::size_t i = challenges.size(); i-- > 0;)
        digits = digits * 10 + (challenges[i] ? 1 : 0);
    return digits;
}

/// Which are clear, by the server's list. Places that it lacks aren't.
std::array<bool, 4> ClearChallenges(const std::string& list) {
    constexpr std::size_t LAST = 6;
    std::array<bool, 4> clear{};
    for (std::size_t i = 0; i < 3; i++)
        clear[i] = list.size() > LAST - i && list[LAST - i] == '1';
    clear[3] = clear[0] && clear[1] && clear[2];
    return clear;
}

bool HasGreatEnemy(std::int32_t storyMasterId) {
    return std::ranges::any_of(StoryFunction::GetEnemyDatas(storyMasterId, true),
                               [](const auto& enemy) { return enemy->miasma_type > 0; });
}

Routine ExitProc(bool isWon, std::int32_t storyMasterId, bool isAgain, std::int32_t filmId) {
    if (isWon && HasGreatEnemy(storyMasterId))
        co_yield ReviewDialog::CoJudge(); // who has just won that likes the game
    Answer seen;
    StoryFunction::PlayProduction(filmId, seen.Hand());
    co_yield seen;
    const auto setUp = [storyMasterId](StoryDetail& detail) {
        detail.Setup(StoryType::RankEvent, StoryFunction::GetStoryTopId(storyMasterId), storyMasterId,
                     DifficultyType::Normal);
    };
    if (!isAgain)
        co_return BattleExit::Go(storyMasterId);
    co_yield GoTo<StoryDetail>(setUp);
}

/// The battle stands in the device's record until the server has booked its result.
class StoryResult : public ResultSource {
public:
    StoryResult(const BattleOutcome& outcome, Saved::Story::ResumeBattleInfo battle)
        : ResultSource(outcome), battle(std::move(battle)) {}

    Routine Note() override {
        if (!Saves().storyData.GetResumeBattleInfo().IsFought())
            Saves().storyData.SetResult(MakeRequest(), outcome.missions);
        co_yield Saves().storyData.SaveProc();
    }

    Routine Load() override {
        AnswerOf<Reply> reply;
        co_yield TellProc(reply.Hand());
        if (!reply)
            co_return;
        co_yield ClientRequest::GetUserEventPoint();
        Take(*reply);
    }

    const char* RewardTag() const override { return ItemParameter::TAG_STORY_REWARD; }

    /// A victory is told to its end, if the player wants to be told.
    void Leave(bool isAgain) const override {
        const std::int32_t id = battle.storyMasterId;
        const bool isWon = outcome.IsWon();
        const auto story = isWon && battle.isPlayDemo ? story_master::GetData(id) : nullptr;
        const bool isEvent = story && StoryType(story->story_type) == StoryType::Event;
        const std::int32_t eventDemoId = isEvent ? demo::GetDemoProductionId(demo::RelatedIdType::StoryMaster, id) : -1;
        MainDemoPlay::Play(story ? story->after_story_demo_id : -1, Free([=] {
                               SceneRoot::Instance()->StartCoroutine(ExitProc(isWon, id, isAgain, eventDemoId));
                           }));
    }

protected:
    virtual RankingEventBattleRequest Scores() const { return {}; }
    virtual void Take(const Reply& reply) {
        const bool isEpisode = StoryFunction::GetBattleType(battle.storyMasterId) == StoryType::Episode;
        spoils.battleName = StoryFunction::GetBattleName(battle.storyMasterId);
        if (isEpisode)
            spoils.difficultyName =
                StoryFunction::GetDifficultyName(StoryFunction::GetDifficultyType(battle.storyMasterId));
        spoils.coins = reply.zenyGainInfo;
        spoils.points = reply.vzptGainInfo;
        spoils.friendships = reply.friendshipPoint;
        TakeCharacters(reply);
        for (const RewardResult& reward : reply.storyBattleFirstReward)
            spoils.rewards.push_back({.item = reward.item, .isFirst = true});
        const auto event = StoryRows::EventCategoryOf(battle.storyMasterId);
        const bool arePointsListed =
            std::ranges::any_of(reply.storyBattleBasicReward, [](const RewardResultWithBonusFlag& reward) {
                return reward.item.categoryId == master::ItemCategory::EVENT_POINT;
            });
        if (const std::int64_t points = reply.eventPtGainInfo.eventPtEffect; event && points > 0 && !arePointsListed)
            spoils.rewards.push_back(
                {.item = {master::ItemCategory::EVENT_POINT, event->event_point_id, std::int32_t(points)}});
        for (const RewardResultWithBonusFlag& reward : reply.storyBattleBasicReward)
            spoils.rewards.push_back({.item = reward.item, .isBonus = reward.isBonus == 1});
        const auto infos = StoryFunction::GetChallengeInfos(battle.storyMasterId);
        const auto before = ClearChallenges(reply.storyModeStatus.beforeChallengeDetailIdList.Text());
        const auto after = ClearChallenges(reply.storyModeStatus.currentChallengeDetailIdList.Text());
        for (std::size_t i = 0; i < infos.size(); i++)
            if (!infos[i].message.empty())
                spoils.challenges.push_back({infos[i], before[i], after[i]});
    }

    const Saved::Story::ResumeBattleInfo battle;

private:
    /// The device notes what it tells the server: when the reply is lost, the same request again brings it. What the
    /// server has refused may still be fought anew, unless the battle was skipped: that would be refused for ever.
    Routine TellProc(OnSucceeded<Reply> told) {
        co_yield Note();
        const Saved::Story::ResumeBattleInfo& noted = Saves().storyData.GetResumeBattleInfo();
        co_yield ClientRequest::GetResultStoryBattle(noted.missions, noted.result, std::move(told),
                                                     Free([](const Reply& refusal) {
                                                         Saved::Story& record = Saves().storyData;
                                                         if (refusal.resultStatus == StatusCode::ERROR_DATA_ACCESS)
                                                             record.RefuseResult(); // it may be told later
                                                         else if (record.GetResumeBattleInfo().useSkipTicket)
                                                             record.ClearResumeBattleInfo();
                                                         else
                                                             record.SetResult({}, {});
                                                         record.Save();
                                                         return AfterRefusal::TellPlayer;
                                                     }));
    }

    GetResultStoryBattleRequest MakeRequest() const {
        const Mirror::Party& parties = Player().party;
        Mirror::Party::PartyInfo party = parties.partyInfo.at(std::size_t(parties.activePartyIndex));
        party.Initialize(); // its members may have grown since the last battle that was fought
        GetResultStoryBattleRequest request{.battleResultKbn = std::uint8_t(outcome.result),
                                            .challengeDetailIdField = ToDigits(outcome.challenges),
                                            .sessionInfo = battle.sessionInfo.Info(),
                                            .rankingEventBattleRequest = Scores(),
                                            .nonce = NewNonce()};
        request.rankingEventBattleRequest.totalPower = party.power;
        return request;
    }

    /// Whoever a lesson has brought, and whoever has gained something.
    void TakeCharacters(const Reply& reply) {
        if (StoryFunction::GetBattleType(battle.storyMasterId) == StoryType::Instruction) {
            spoils.gain = "CMN_0151"; // they are only lent, and learn nothing
            for (const CharacterMasterProxy& character : LessonTeam(battle.storyMasterId).battleCharacters)
                spoils.characters.emplace_back([row = story_character_master::GetData(character.storyCharacterId())](
                                                   StoryResultCharacterItem& item) { item.Setup(*row); });
        }
        for (const ExperienceInfo& experience : reply.experienceInfoList) {
            std::optional<FriendshipPointStatus> friendship;
            for (const FriendshipPointStatus& one : reply.friendshipPoint)
                if (one.characterId == experience.id)
                    friendship = one;
            spoils.characters.emplace_back([experience, friendship](StoryResultCharacterItem& item) {
                item.Setup(experience, friendship ? &*friendship : nullptr);
            });
        }
    }
};

class RankEventResult : public StoryResult {
public:
    RankEventResult(const BattleOutcome& outcome, Saved::Story::ResumeBattleInfo battle,
                    std::shared_ptr<const ranking_event_stages> stage)
        : StoryResult(outcome, std::move(battle)), stage(std::move(stage)),
          points(RankEventFunction::GetPointInfo(this->stage.get())) {}

protected:
    RankingEventBattleRequest Scores() const override {
        return {.totalScore = points.GetTotalPoint(),
                .score1 = points.GetScore(0),
                .score2 = points.GetScore(1),
                .score3 = points.GetScore(2),
                .score4 = points.GetScore(3),
                .score5 = points.GetScore(4),
                .score6 = points.GetScore(5)};
    }

    void Take(const Reply& reply) override {
        StoryResult::Take(reply);
        spoils.challenges.clear();
        spoils.battleName = RankEventFunction::GetRankEventName();
        spoils.difficultyName = RankEventFunction::GetModeName(stage.get());
        TakeStanding(reply.rankingEventInfo);
        TakeScores();
        // Once its last stage is won, the event has nothing more to win there.
        spoils.mayLeaveHere = true;
        spoils.mayRepeat = !outcome.IsWon() || Mode() != BattleSetting::RankEvent_05;
    }

private:
    int Mode() const { return RankEventFunction::GetModeParamStory(stage.get()); }

    /// Only a victory leads on to the event's hardest stage. On the two before it the player sees how near he has come.
    void TakeStanding(const RankingEventInfo& info) {
        Mirror::RankEvent& standing = Player().rankEventData;
        const std::int32_t status = standing.status, before = standing.exPoint;
        RankEventFunction::SetUserRankEventData(info);
        if (!outcome.IsWon()) {
            standing.exPoint = before;
            standing.status = status;
        }
        if (Mode() == BattleSetting::RankEvent_03 || Mode() == BattleSetting::RankEvent_04)
            spoils.exGauge = {before, standing.exPoint, RankEventFunction::GetExPointMax()};
    }

    void TakeScores() {
        const std::string format = Localized("RKE_0202");
        spoils.totalFormat = format;
        const auto add = [this, &format](const std::string& name, std::int32_t score) {
            spoils.scores.push_back({Localized(name), score, format, true});
        };
        if (const auto group = ranking_score_group::GetData(stage->score_group_id)) {
            int slot = 0;
            for (const std::string& name : {group->score1_text_id, group->score2_text_id, group->score3_text_id,
                                            group->score4_text_id, group->score5_text_id, group->score6_text_id}) {
                if (!name.empty() && name != "-1")
                    add(name, points.GetPoint(slot));
                slot++;
            }
        }
        if (points.GetTotalBuff() != 0)
            add("STR_0617", points.GetTotalBuff()); // for the event's special characters
    }

    const std::shared_ptr<const ranking_event_stages> stage;
    const RankEventPointInfo points;
};

}

std::shared_ptr<ResultSource> ResultSource::Of(const BattleOutcome& outcome) {
    return outcome.isOnline ? OfPlayers(outcome) : OfStory(outcome);
}

std::shared_ptr<ResultSource> ResultSource::OfStory(BattleOutcome outcome) {
    const auto battle = Saves().storyData.GetResumeBattleInfo();
    if (!battle.exists)
        return nullptr;
    if (battle.IsFought()) // and only its reply was lost
        outcome.result = BattleResultForZephykApi(battle.result.battleResultKbn);
    if (const auto stage = StoryRows::RankEventStageOf(battle.storyMasterId))
        return std::make_shared<RankEventResult>(outcome, battle, stage);
    return std::make_shared<StoryResult>(outcome, battle);
}
