#include "scenes/battle/BattleResultStory.hpp"

#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/FrameClock.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryRows.hpp"
#include "scenes/account/ReviewDialog.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/GetFriendshipRewardDialog.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/tutorial/LosingHelp.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

constexpr float SPEED = 1.2f; // of all animations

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

}

Routine BattleResultStory::Load() {
    for (const Ref<AnimationContller>& block :
         {header, expBlock, rewardBlock, coinBlock, challengeBlock, scoreBlock, nextBlock})
        block->GetGameObject().SetActive(false);
    for (const Ref<ButtonExpansion>& button : {returnButton, retryButton})
        button->GetGameObject().SetActive(false);
    exGauge->GetGameObject().SetActive(false);
    newRank->SetActive(false);
    if (input.isOnline) {
        co_yield LoadRatedProc();
        co_return;
    }
    const UserDataRoot& player = *UserDataRoot::Instance();
    battle = player.localSaveData->storyData.GetResumeBattleInfo(); // the reply clears it
    if (battle.exists) {
        rankEventStage = StoryRows::First(&ranking_event_stages::story_master_id, battle.storyMasterId);
        points = RankEventFunction::GetPointInfo(rankEventStage.get());
        const Mirror::Party& parties = player.userData->party;
        GetResultStoryBattleRequest request{.battleResultKbn = std::uint8_t(input.result),
                                            .challengeDetailIdField = ToDigits(input.challenges),
                                            .sessionInfo = battle.sessionInfo.Info(),
                                            .missionUploadPageCnt = input.missionUploadPageCnt,
                                            .nonce = TimeFunction::NowUnixTime()};
        request.rankingEventBattleRequest = {.totalScore = points.GetTotalPoint(),
                                             .score1 = points.GetScore(0),
                                             .score2 = points.GetScore(1),
                                             .score3 = points.GetScore(2),
                                             .score4 = points.GetScore(3),
                                             .score5 = points.GetScore(4),
                                             .score6 = points.GetScore(5),
                                             .totalPower =
                                                 parties.partyInfo.at(std::size_t(parties.activePartyIndex)).power};
        co_yield ClientRequest::GetResultStoryBattle(request, Bound(this, [this](const Reply& told) { reply = told; }));
        co_yield ClientRequest::GetUserEventPoint();
        if (rankEventStage)
            TakeRankEvent();
        ShowNames();
        ShowGains();
        ShowRewards();
        ShowChallenges();
        ShowScores();
    }
}

/// Only a victory leads on to the event's hardest stage.
void BattleResultStory::TakeRankEvent() {
    Mirror::RankEvent& standing = UserDataRoot::Instance()->userData->rankEventData;
    const std::int32_t status = standing.status;
    exPointBefore = standing.exPoint;
    RankEventFunction::SetUserRankEventData(reply.rankingEventInfo);
    if (input.result == BattleResultForZephykApi::Win)
        return;
    standing.exPoint = exPointBefore;
    standing.status = status;
}

void BattleResultStory::ShowNames() {
    const bool isEpisode = StoryFunction::GetBattleType(battle.storyMasterId) == StoryType::Episode;
    battleName->SetText(rankEventStage ? RankEventFunction::GetRankEventName()
                                       : StoryFunction::GetBattleName(battle.storyMasterId));
    difficultyName->SetText(
        rankEventStage ? RankEventFunction::GetModeName(rankEventStage.get())
        : isEpisode    ? StoryFunction::GetDifficultyName(StoryFunction::GetDifficultyType(battle.storyMasterId))
                       : "");
}

void BattleResultStory::ShowGains() {
    constexpr std::array WORDS{"lose", "win", "draw", "lose"};
    resultName->SetWord(WORDS.at(std::size_t(input.result)));
    banner->sprite = bannerSprites.at(std::min(std::size_t(input.result), bannerSprites.size() - 1));
    ShowCharacters();
    coinText->Setting(0);
    pointText->Setting(0);
    const auto showBonus = [](TextExpansion& text, std::int64_t bonus) {
        text.SetText(bonus > 0 ? Format("{0} +{1:#,0}", {Localized("STR_0617"), bonus}) : "");
    };
    showBonus(*coinBonusText, reply.zenyGainInfo.zenyEffect - reply.zenyGainInfo.zenyBase);
    showBonus(*pointBonusText, reply.vzptGainInfo.vzptEffect - reply.vzptGainInfo.vzptBase);
}

/// Whoever a lesson has brought, and whoever has gained something.
void BattleResultStory::ShowCharacters() {
    std::vector<std::function<void(StoryResultCharacterItem&)>> all;
    if (StoryFunction::GetBattleType(battle.storyMasterId) == StoryType::Instruction)
        for (const CharacterMasterProxy& character : LessonTeam(battle.storyMasterId).battleCharacters)
            all.emplace_back([row = story_character_master::GetData(character.storyCharacterId())](auto& item) {
                item.Setup(*row);
            });
    for (const ExperienceInfo& experience : reply.experienceInfoList)
        all.emplace_back([this, &experience](auto& item) {
            const auto friendship =
                std::ranges::find(reply.friendshipPoint, experience.id, &FriendshipPointStatus::characterId);
            item.Setup(experience, friendship == reply.friendshipPoint.end() ? nullptr : &*friendship);
        });
    characters.Show(characterItem, all, [](auto& item, const auto& setUp) { setUp(item); });
}

void BattleResultStory::ShowRewards() {
    struct Reward {
        Item item;
        bool isFirst, isBonus;
    };
    std::vector<Reward> all;
    for (const RewardResult& reward : reply.storyBattleFirstReward)
        all.push_back({reward.item, true, false});
    for (const RewardResultWithBonusFlag& reward : reply.storyBattleBasicReward)
        all.push_back({reward.item, false, reward.isBonus == 1});
    rewards.Show(rewardItem, all,
                 [](auto& row, const Reward& reward) { row.Setup(reward.item, reward.isFirst, reward.isBonus); });
    noReward->SetActive(all.empty());
}

void BattleResultStory::ShowChallenges() {
    const auto infos = StoryFunction::GetChallengeInfos(battle.storyMasterId);
    const auto before = ClearChallenges(reply.storyModeStatus.beforeChallengeDetailIdList.Text());
    const auto after = ClearChallenges(reply.storyModeStatus.currentChallengeDetailIdList.Text());
    for (std::size_t i = 0; i < challengeItems.size(); i++) {
        challengeItems[i]->Setup(infos[i], before[i]);
        newChallenges[i] = after[i] && !before[i];
    }
}

void BattleResultStory::ShowScores() {
    const auto group = rankEventStage ? ranking_score_group::GetData(rankEventStage->score_group_id) : nullptr;
    std::vector<std::string> names;
    if (group)
        for (const std::string& name : {group->score1_text_id, group->score2_text_id, group->score3_text_id,
                                        group->score4_text_id, group->score5_text_id, group->score6_text_id})
            if (!name.empty() && name != "-1")
                names.push_back(name);
    const std::string format = Localized("RKE_0202");
    if (points.GetTotalBuff() != 0)
        names.emplace_back("STR_0617"); // for the event's special characters
    scores.Show(scoreItem, names, [&format](ExpCounter& row, const std::string& name) {
        row.subject->UpdateLocalize(name);
        row.countUp->Setting(0, format);
    });
    totalScore->Setting(0, format);
}

void BattleResultStory::DoneStart() {
    SceneBase::DoneStart();
    if (battle.exists || input.isOnline)
        StartCoroutine(ResultProc());
    else
        GoNext(); // there is nothing to tell
}

void BattleResultStory::OnClickNext() {
    isNextPressed = true;
}

void BattleResultStory::OnClickRankEventRetry() {
    isNextPressed = isRetry = true;
}

Routine BattleResultStory::ResultProc() {
    constexpr int WIN_SOUND = 21;
    if (input.result == BattleResultForZephykApi::Win)
        GeneralRoot::Instance()->PlaySe(WIN_SOUND);
    co_yield Reveal(header);
    co_yield Reveal(expBlock);
    co_yield CountProc();
    co_yield Reveal(rewardBlock);
    coinBlock->GetGameObject().SetActive(true);
    coinText->Play(0, reply.zenyGainInfo.zenyEffect);
    pointText->Play(0, reply.vzptGainInfo.vzptEffect);
    co_yield Reveal(coinBlock);
    co_yield WaitForNext();
    co_yield GiftProc();
    co_yield Leave({expBlock, rewardBlock, coinBlock});
    if (input.isOnline)
        co_yield RatingProc();
    else if (rankEventStage)
        co_yield ScoreProc();
    else if (!challengeItems.front()->message->text.empty())
        co_yield ChallengeProc();
    co_yield Leave({header});
    const auto isLeaving = std::make_shared<bool>(false);
    if (input.result == BattleResultForZephykApi::Lose)
        co_yield LosingHelp::Show(isLeaving);
    if (!*isLeaving)
        GoNext();
}

Routine BattleResultStory::ChallengeProc() {
    co_yield Reveal(challengeBlock);
    for (std::size_t i = 0; i < challengeItems.size(); i++)
        if (newChallenges[i]) {
            challengeItems[i]->PlayGet();
            co_yield Seconds{0.3f};
        }
    co_yield WaitForNext();
    co_yield Leave({challengeBlock});
}

/// What each score brings is added up before the player's eyes. A tap shows the end of the one that runs.
Routine BattleResultStory::ScoreProc() {
    co_yield Reveal(scoreBlock);
    std::int32_t total = 0;
    const std::size_t boost = scores.All().size() - (points.GetTotalBuff() != 0 ? 1 : 0); // the last row
    for (std::size_t i = 0; i < scores.All().size(); i++) {
        isSkip = false;
        const std::int32_t point = i == boost ? points.GetTotalBuff() : points.GetPoint(int(i));
        scores.All()[i]->countUp->Play(0, point);
        totalScore->Play(total, total + point);
        total += point;
        for (float time = 0; time < totalScore->countTime && !isSkip; time += Clock().DeltaTime())
            co_yield NextFrame;
        scores.All()[i]->countUp->Stop();
        totalScore->Stop();
    }
    co_yield ExGaugeProc();
    // Once its last stage is won, the event has nothing more to win there.
    const bool isOver = input.result == BattleResultForZephykApi::Win &&
                        RankEventFunction::GetModeParamStory(rankEventStage.get()) == BattleSetting::RankEvent_05;
    nextButton->GetGameObject().SetActive(false);
    returnButton->GetGameObject().SetActive(true);
    retryButton->GetGameObject().SetActive(!isOver);
    co_yield WaitForNext();
    co_yield Leave({scoreBlock});
}

/// On the two stages before the last one the player sees how near he has come to that.
Routine BattleResultStory::ExGaugeProc() {
    constexpr float TIME = 0.5f;
    const int mode = RankEventFunction::GetModeParamStory(rankEventStage.get());
    if (mode != BattleSetting::RankEvent_03 && mode != BattleSetting::RankEvent_04)
        co_return;
    const std::int32_t most = RankEventFunction::GetExPointMax(),
                       now = UserDataRoot::Instance()->userData->rankEventData.exPoint;
    isSkip = false;
    for (float time = 0; time < TIME && !isSkip && exPointBefore < std::min(now, most); time += Clock().DeltaTime()) {
        exGauge->Show(exPointBefore + std::int32_t(float(now - exPointBefore) * time / TIME), most);
        co_yield NextFrame;
    }
    exGauge->Show(now, most);
}

Routine BattleResultStory::Reveal(Ref<AnimationContller> block) {
    block->GetGameObject().SetActive(true);
    block->Play("in", true, SPEED);
    while (block && block->AnimatorIsPlaying())
        co_yield NextFrame;
}

Routine BattleResultStory::Leave(std::vector<Ref<AnimationContller>> blocks) {
    for (const Ref<AnimationContller>& block : blocks)
        block->Play("out", true, SPEED);
    for (const Ref<AnimationContller>& block : blocks) {
        while (block && block->AnimatorIsPlaying())
            co_yield NextFrame;
        block->GetGameObject().SetActive(false);
    }
}

/// Everybody's gauge runs, until all have ended or the player has seen enough.
Routine BattleResultStory::CountProc() {
    std::vector<Ref<StoryResultCharacterItem>> rows = characters.All();
    std::erase_if(rows, [](const auto& row) { return !row->GetGameObject().Active(); });
    const auto running = std::make_shared<std::size_t>(rows.size());
    for (const Ref<StoryResultCharacterItem>& row : rows)
        row->Play(Free([running] { --*running; }));
    while (*running > 0 && !isSkip)
        co_yield NextFrame;
    if (isSkip)
        for (const Ref<StoryResultCharacterItem>& row : rows)
            row->Skip();
}

Routine BattleResultStory::WaitForNext() {
    isNextPressed = false;
    co_yield Reveal(nextBlock);
    while (!isNextPressed)
        co_yield NextFrame;
    co_yield Leave({nextBlock});
}

/// What friends have to give, who has joined or risen, and what there was no room for.
Routine BattleResultStory::GiftProc() {
    for (const FriendshipPointStatus& one : reply.friendshipPoint)
        if (!one.reawrds.empty())
            co_yield Question::In<GetFriendshipRewardDialog>([one](GetFriendshipRewardDialog& dialog) {
                dialog.Setup(one.characterId, one.reawrds.front().item, one.lapNum, std::abs(one.point - one.gainPoint),
                             one.point);
            });
    const char* const source =
        input.isOnline ? ItemParameter::TAG_RATING_BATTLE_REWARD : ItemParameter::TAG_STORY_REWARD;
    co_yield ItemGetFlow::Show({.itemResultTag = source, .isListed = false});
}

/// A victory is told to its end, if the player wants to be told.
void BattleResultStory::GoNext() {
    if (input.isOnline) {
        SceneRoot::Instance()->StartCoroutine(BattleExit::GoOnline());
        return;
    }
    const bool isWon = input.result == BattleResultForZephykApi::Win;
    const auto story = story_master::GetData(battle.storyMasterId);
    const bool isEvent = story && StoryType(story->story_type) == StoryType::Event;
    const bool isTold = isWon && battle.isPlayDemo && story;
    const std::int32_t eventDemoId =
        isTold && isEvent ? demo::GetDemoProductionId(demo::RelatedIdType::StoryMaster, battle.storyMasterId) : -1;
    // This screen may be gone when that is over.
    const Callback leave = Free([isWon, id = battle.storyMasterId, again = isRetry] {
        SceneRoot::Instance()->StartCoroutine(ExitProc(isWon, id, again));
    });
    StoryFunction::PlayDemo(isTold ? story->after_story_demo_id : -1,
                            Free([eventDemoId, leave] { StoryFunction::PlayDemo(eventDemoId, leave); }));
}

Routine BattleResultStory::ExitProc(bool isWon, std::int32_t storyMasterId, bool isAgain) {
    if (isWon && HasGreatEnemy(storyMasterId))
        co_yield ReviewDialog::CoJudge(); // who has just won that likes the game
    if (isAgain)
        ChangeTo<StoryDetail>([storyMasterId](StoryDetail& detail) {
            detail.Setup(StoryType::RankEvent, StoryFunction::GetStoryTopId(storyMasterId), storyMasterId,
                         DifficultyType::Normal);
        });
    else
        BattleExit::Go(storyMasterId);
}
