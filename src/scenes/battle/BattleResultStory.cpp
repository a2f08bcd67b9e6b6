#include "scenes/battle/BattleResultStory.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/ui/Unpacking.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/GetFriendshipRewardDialog.hpp"
#include "scenes/battle/ResultWord.hpp"
#include "scenes/events/RankEventExAnnouceDialog.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "scenes/tutorial/LosingHelp.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"

#include <algorithm>

namespace {

constexpr float SPEED = 1.2f; // of all animations

}

Routine BattleResultStory::Load() {
    for (const Ref<AnimationContller>& block :
         {header, expBlock, rewardBlock, coinBlock, challengeBlock, scoreBlock, nextBlock})
        block->GetGameObject().SetActive(false);
    for (const Ref<ButtonExpansion>& button : {returnButton, retryButton})
        button->GetGameObject().SetActive(false);
    exGauge->GetGameObject().SetActive(false);
    source = ResultSource::Of(outcome);
    if (!source)
        co_return;
    co_yield source->Load();
    ShowGains();
    ShowSecondPage();
    while (IsUnpacking(GetGameObject(), true))
        co_yield NextFrame; // nobody else waits for what is still hidden
}

void BattleResultStory::ShowGains() {
    const BattleSpoils& spoils = source->Spoils();
    battleName->SetText(spoils.battleName);
    difficultyName->SetText(spoils.difficultyName);
    ShowResultWord(*resultName, source->Outcome().result);
    banner->sprite = bannerSprites.at(std::min(std::size_t(source->Outcome().result), bannerSprites.size() - 1));
    expTitle->UpdateLocalize(spoils.gain);
    characters.Show(characterItem, spoils.characters, [](auto& row, const auto& setUp) { setUp(row); });
    rewards.Show(rewardItem, spoils.rewards, [](StoryResultRewardItem& row, const BattleSpoils::Reward& reward) {
        row.Setup(reward.item, reward.isFirst, reward.isBonus);
    });
    noReward->GetGameObject().SetActive(spoils.rewards.empty());
    noReward->UpdateLocalize(spoils.noReward);
    const float gap = expBlock->GetTransform().anchoredPosition.y - rewardBlock->GetTransform().anchoredPosition.y;
    for (const Ref<AnimationContller>& block : {rewardBlock, coinBlock}) // nobody has gained anything
        block->GetTransform().anchoredPosition.y += spoils.characters.empty() ? gap : 0;
    coinText->Setting(0);
    pointText->Setting(0);
    const auto showBonus = [](TextExpansion& text, std::int64_t bonus) {
        text.SetText(bonus > 0 ? Format("{0} +{1:#,0}", {Localized("STR_0617"), bonus}) : "");
    };
    showBonus(*coinBonusText, spoils.coins.zenyEffect - spoils.coins.zenyBase);
    showBonus(*pointBonusText, spoils.points.vzptEffect - spoils.points.vzptBase);
}

void BattleResultStory::ShowSecondPage() {
    const BattleSpoils& spoils = source->Spoils();
    for (std::size_t i = 0; i < challengeItems.size(); i++) {
        const bool isThere = i < spoils.challenges.size();
        challengeItems[i]->GetGameObject().SetActive(isThere);
        if (isThere)
            challengeItems[i]->Setup(spoils.challenges[i].info, spoils.challenges[i].wasClear);
    }
    scores.Show(scoreItem, spoils.scores, [](ExpCounter& row, const BattleSpoils::Score& score) {
        row.subject->SetText(score.subject);
        row.countUp->Setting(0, score.format);
    });
    totalScore->Setting(0, spoils.totalFormat);
    newRank->SetActive(spoils.newRank.has_value());
    if (!spoils.newRank)
        return;
    rankIcon->Setup(spoils.newRank->rank);
    rankArrow->sprite = spoils.newRank->isHigher ? "marks/up" : "marks/down";
    rankName->SetText(spoils.newRank->name);
    nextRank->SetText(spoils.newRank->next);
}

void BattleResultStory::DoneStart() {
    SceneBase::DoneStart();
    if (source)
        StartCoroutine(ResultProc());
    else
        BattleExit::Go(0); // there is nothing to tell
}

void BattleResultStory::OnClickNext() {
    isNextPressed = true;
}

void BattleResultStory::OnClickRankEventRetry() {
    isNextPressed = isRetry = true;
}

Routine BattleResultStory::ResultProc() {
    const BattleSpoils& spoils = source->Spoils();
    if (source->Outcome().IsWon())
        GeneralRoot::Instance()->PlaySe(SystemSound::Victory);
    co_yield Reveal(header);
    if (!spoils.characters.empty()) {
        co_yield Reveal(expBlock);
        co_yield CountProc();
    }
    co_yield Reveal(rewardBlock);
    if (spoils.hasCoins) {
        coinBlock->GetGameObject().SetActive(true);
        coinText->Play(0, spoils.coins.zenyEffect);
        pointText->Play(0, spoils.points.vzptEffect);
        co_yield Reveal(coinBlock);
    }
    co_yield WaitForNext();
    co_yield FriendshipProc();
    const bool isNewsFirst = source->Outcome().isOnline; // it names the rewards of a new rank
    if (!isNewsFirst)
        co_yield RewardProc();
    co_yield Leave({expBlock, rewardBlock, coinBlock});
    if (!spoils.challenges.empty())
        co_yield ChallengeProc();
    else if (!spoils.scores.empty() || spoils.mayLeaveHere)
        co_yield ScoreProc();
    co_yield Leave({header});
    co_yield source->TellNews();
    if (isNewsFirst)
        co_yield RewardProc();
    Answer followed;
    if (source->Outcome().result == BattleResultForZephykApi::Lose)
        co_yield LosingHelp::Show(followed.Hand());
    if (!followed.HasCome())
        source->Leave(isRetry);
}

Routine BattleResultStory::ChallengeProc() {
    co_yield Reveal(challengeBlock);
    const std::vector<BattleSpoils::Challenge>& challenges = source->Spoils().challenges;
    for (std::size_t i = 0; i < challenges.size(); i++)
        if (challenges[i].isClear && !challenges[i].wasClear) {
            challengeItems[i]->PlayGet();
            co_yield Seconds{0.3f};
        }
    co_yield WaitForNext();
    co_yield Leave({challengeBlock});
}

Routine BattleResultStory::ScoreProc() {
    const BattleSpoils& spoils = source->Spoils();
    co_yield Reveal(scoreBlock);
    totalScore->Play(0, spoils.total);
    co_yield AddScoresProc();
    if (spoils.exGauge)
        co_yield ExGaugeProc(*spoils.exGauge);
    nextButton->GetGameObject().SetActive(!spoils.mayLeaveHere);
    returnButton->GetGameObject().SetActive(spoils.mayLeaveHere);
    retryButton->GetGameObject().SetActive(spoils.mayRepeat);
    co_yield WaitForNext();
    co_yield Leave({scoreBlock});
}

/// All lines count up: those that are added one after the other, and the total with them. A tap shows the end of the
/// one that runs.
Routine BattleResultStory::AddScoresProc() {
    const std::vector<BattleSpoils::Score>& lines = source->Spoils().scores;
    std::int64_t total = 0;
    for (std::size_t i = 0; i < lines.size(); i++) {
        if (!lines[i].isAdded) {
            scores.All()[i]->countUp->Play(0, lines[i].points);
            continue;
        }
        isSkip = false;
        scores.All()[i]->countUp->Play(0, lines[i].points);
        totalScore->Play(total, total + lines[i].points);
        total += lines[i].points;
        for (float time = 0; time < totalScore->countTime && !isSkip; time += Clock().DeltaTime())
            co_yield NextFrame;
        scores.All()[i]->countUp->Stop();
        totalScore->Stop();
    }
}

Routine BattleResultStory::ExGaugeProc(BattleSpoils::ExGauge points) {
    constexpr float TIME = 0.5f;
    isSkip = false;
    for (float time = 0; time < TIME && !isSkip && points.before < std::min(points.now, points.most);
         time += Clock().DeltaTime()) {
        exGauge->Show(points.before + std::int32_t(float(points.now - points.before) * time / TIME), points.most);
        co_yield NextFrame;
    }
    exGauge->Show(points.now, points.most);
    if (points.before >= points.most || points.now < points.most)
        co_return;
    co_yield Question::Of(RankEventExAnnouceDialog::TAG);
}

Routine BattleResultStory::Reveal(Ref<AnimationContller> block) {
    block->GetGameObject().SetActive(true);
    block->Play("in", true, SPEED);
    while (block && block->AnimatorIsPlaying())
        co_yield NextFrame;
}

Routine BattleResultStory::Leave(std::vector<Ref<AnimationContller>> blocks) {
    std::erase_if(blocks, [](const auto& block) { return !block->GetGameObject().Active(); });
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

/// What friends have to give.
Routine BattleResultStory::FriendshipProc() {
    for (const Zephyk::Api::FriendshipPointStatus& one : source->Spoils().friendships)
        if (!one.reawrds.empty())
            co_yield Question::In<GetFriendshipRewardDialog>([one](GetFriendshipRewardDialog& dialog) {
                dialog.Setup(one.characterId, one.reawrds.front().item, one.lapNum, std::abs(one.point - one.gainPoint),
                             one.point);
            });
}

/// Who has joined or risen, and what there was no room for.
Routine BattleResultStory::RewardProc() {
    co_yield ItemGetFlow::Show({.itemResultTag = source->RewardTag(), .isListed = false});
}
