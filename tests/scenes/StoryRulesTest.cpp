#include "battle/BattleManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/story/StoryEntries.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

namespace {

DateTime At(const char* text) {
    DateTime time = DateTime::Parse(text);
    time.kind = DateTimeKind::Utc;
    return time;
}

/// A player at some moment, with the tables of the game.
class StoryRules : public testing::Test {
protected:
    StoryRules() {
        LoadWrittenTables(*DataBaseRoot::Instance()->MasterData);
        SetNow("2026-12-21 12:00");
    }

    void SetNow(const char* utc) { TimeFunction::SetServerTime(TimeFunction::ToUnixTime(At(utc))); }

    void Clear(std::int32_t storyMasterId) {
        Player().storyData.masterInfo[storyMasterId].progress = Mirror::StoryProgress::Clear;
    }

    static const story_train_group& Category(const std::string& playTiming) {
        for (const story_train_group& category : story_train_group::data())
            if (category.play_timing == playTiming)
                return category;
        throw std::runtime_error("no training on the days " + playTiming);
    }

    TestGame game;
};

TEST_F(StoryRules, TypesFollowFromTheTop) {
    const std::pair<std::int32_t, StoryType> cases[]{
        {49, StoryType::Episode}, {50, StoryType::Train},   {59, StoryType::Train},      {60, StoryType::Event},
        {80, StoryType::Event},   {4999, StoryType::Event}, {5000, StoryType::RankEvent}};
    for (const auto& [id, type] : cases)
        EXPECT_EQ(StoryFunction::GetStoryType(id), type) << id;
}

TEST_F(StoryRules, NothingIsPromisedForALessonThatIsKnown) {
    constexpr std::int32_t LESSON = StoryMasterId::Instruction_01;
    const auto promised = [LESSON] {
        const auto lesson = story_master::GetData(LESSON);
        return std::pair(StoryFunction::GetCoin(lesson.get()) > 0,
                         !StoryFunction::GetRewardInfos(LESSON, false).empty());
    };
    EXPECT_EQ(promised(), std::pair(true, true));
    Clear(LESSON);
    EXPECT_EQ(promised(), std::pair(false, false));
}

TEST_F(StoryRules, ATrainingOpensAndClosesAsTheGameDayChanges) {
    for (const story_master& battle : story_master::data())
        Clear(battle.story_master_id);
    const story_train_group& category = Category("135");
    const auto status = [&] { return StoryFunction::GetTrainCategoryInfo(category).status; };

    constexpr double MOMENT = TimeSpan::SECOND / 2; // for the clock runs on
    SetNow("2026-12-21 05:59:59");                  // still Sunday, the first day of the week
    EXPECT_EQ(status(), TrainCategoryStatus::NormalOpen);
    EXPECT_NEAR(StoryFunction::GetTrainCategoryInfo(category).timeSpan.ticks, TimeSpan::SECOND, MOMENT);
    EXPECT_TRUE(StoryFunction::IsShowTrainCategoryAttention(category)) << "a badge says that it can be played";

    SetNow("2026-12-21 06:00");
    EXPECT_EQ(status(), TrainCategoryStatus::NotOpen);
    EXPECT_NEAR(StoryFunction::GetTrainCategoryInfo(category).timeSpan.ticks, TimeSpan::DAY, MOMENT);
    EXPECT_FALSE(StoryFunction::IsShowTrainCategoryAttention(category));

    auto& bought = Player().storyData.trainGroupInfo[category.category_id];
    bought.updateDate = bought.expireDate = At("2026-12-21 08:00");
    EXPECT_EQ(status(), TrainCategoryStatus::SpecialOpen);
}

TEST_F(StoryRules, PlaysOfAnotherDayDontCount) {
    for (const story_master& battle : story_master::data())
        Clear(battle.story_master_id);
    const story_train_group& category = Category("0");
    for (const story_train& battle : story_train::data())
        if (battle.category_id == category.category_id) {
            auto& info = Player().storyData.trainInfo[battle.battle_id];
            info.updateDate = At("2026-12-21 12:00");
            info.remainingPlayTimes = 0;
            EXPECT_EQ(StoryFunction::GetTrainBattleInfo(battle).canPlayTimes, 0);
            SetNow("2026-12-22 05:59");
            EXPECT_EQ(StoryFunction::GetTrainBattleInfo(battle).canPlayTimes, 0);
            SetNow("2026-12-22 06:00");
            EXPECT_EQ(StoryFunction::GetTrainBattleInfo(battle).canPlayTimes, battle.init_times);
            return;
        }
    FAIL() << "no training every day";
}

TEST_F(StoryRules, AWonBattleOpensTheNextOneAndMarksIt) {
    const MasterRows<story_main> episodes = story_main::data();
    const story_main &first = episodes[0], &second = episodes[1];
    const auto isShown = [](const story_main& episode) {
        return StoryFunction::IsDisplayableEpisodeBattle(episode, DifficultyType::Normal);
    };
    EXPECT_FALSE(isShown(second));
    Clear(first.story_master_normal_id);
    EXPECT_TRUE(isShown(second));
    EXPECT_TRUE(StoryFunction::IsShowHomeAttention());
    Clear(episodes[3].story_master_normal_id);
    EXPECT_TRUE(isShown(episodes[3])) << "and the one before it is new";

    for (const story_master& battle : story_master::data())
        Saves().storyData.SetHideAttension(battle.story_master_id);
    EXPECT_FALSE(StoryFunction::IsShowHomeAttention()) << "the player has looked at everything";
    EXPECT_EQ(StoryFunction::GetNotPlayableMessage(-5, false), "");
}

TEST_F(StoryRules, EveryBattleHasItsNameItsPlaceAndItsEnemies) {
    for (const story_master& battle : story_master::data()) {
        if (StoryType(battle.story_type) == StoryType::Sub)
            continue; // the newcomers' first battle, which no list shows
        const std::int32_t id = battle.story_master_id;
        EXPECT_NE(StoryFunction::GetBattleName(id), "") << id;
        EXPECT_NE(StoryFunction::GetStageId(id), 0) << id;
        EXPECT_NE(StoryFunction::GetEnemyIds(id, true)[0], -1) << id;
        EXPECT_NE(StoryFunction::GetStoryTopId(id), 0) << id;
        EXPECT_NO_THROW(StoryFunction::GetSortieConditionName(id)) << id;
        StoryFunction::GetChallengeInfos(id);
    }
    EXPECT_EQ(StoryFunction::GetCardId("0012_0345"), 120345);
    EXPECT_EQ(StoryFunction::GetCardId(120345), "0012_0345");
}

/// In this game's tables they are those of the characters.
TEST_F(StoryRules, PicturesAndGroupsMayHaveNumbersOfTheirOwn) {
    const std::int32_t event = ranking_event::data()[0].ranking_event_group_id;
    const auto faces = [event] {
        std::vector<std::int32_t> faces{RankEventFunction::GetMainEnemy(event)};
        for (const story_main& episode : story_main::data())
            for (const std::int32_t card : StoryFunction::GetEnemyIds(episode.story_master_normal_id, false))
                faces.push_back(StoryEntries::CharacterOf(card));
        return faces;
    };
    const std::vector<std::int32_t> before = faces();
    ChangeRows<StoryGroup>(+[](story_character_master& enemy) { enemy.card_id[0] = '7'; });
    ChangeRows<CharacterGroup>(+[](character_property_master& character) { character.character_group_id += 500; });
    EXPECT_EQ(faces(), before);
    EXPECT_GT(before[0], 0);
}

TEST_F(StoryRules, TheDifficultyStandsBehindTheName) {
    game.Speak(Language::English);
    EXPECT_EQ(StoryFunction::WithDifficulty("Kettle Top", DifficultyType::Hard), "Kettle Top (Hard)");
}

TEST_F(StoryRules, ChallengesAreJudgedByWhatHappened) {
    using Stats::Counter;
    const BattleSetting setting;
    Stats::Manager player, opponent;
    player.AddPhaseLog(Counter::ReceivedDamage, 999);
    player.AddPhaseLog(Counter::Turn, 4);
    player.ConfirmPhaseLog(4);
    const FoughtBattle won{
        .setting = setting, .result = BattleManager::Result::Win, .player = &player, .opponent = &opponent};
    FoughtBattle lost = won, guided = won;
    lost.result = BattleManager::Result::Lose;
    guided.player = guided.opponent = nullptr;
    const Saved::Story::ResumeBattleInfo trio{.characterIds = {1, 2, 3, -1, -1, -1}};

    struct Case {
        const FoughtBattle& battle;
        std::int32_t condition, p1;
        bool isAchieved;
    };
    for (const auto& [battle, condition, p1, isAchieved] :
         {Case{won, 1, 0, true}, Case{lost, 1, 0, false}, Case{guided, 1, 0, false}, Case{won, 13, 3, true},
          Case{won, 13, 2, false}, Case{won, 14, 4, false}, Case{won, 15, 4, true}, Case{won, 15, 3, false},
          Case{won, 29, 1000, true}, Case{won, 29, 999, false}, Case{guided, 29, 1000, false}, Case{won, 33, 0, false},
          Case{won, -1, 0, true}, Case{lost, -1, 0, false}}) // none
        EXPECT_EQ(StoryFunction::GetChallengeResult(battle, trio, condition, p1, 0), isAchieved)
            << condition << " with " << p1;
}

TEST_F(StoryRules, AChallengeNamesWhatItCounts) {
    game.Speak(Language::English);
    EXPECT_EQ(StoryFunction::GetChallengeName(12, 1, 3), "Let Cleo fight");
    EXPECT_EQ(StoryFunction::GetChallengeName(16, 2, 3), "Let 2 or more Rain friends fight");
    const BattleSetting setting;
    const FoughtBattle battle{.setting = setting, .result = BattleManager::Result::Win};
    const Saved::Story::ResumeBattleInfo cleo{.characterIds = {3, -1, -1, -1, -1, -1}};
    EXPECT_TRUE(StoryFunction::GetChallengeResult(battle, cleo, 12, 1, 3));
    EXPECT_TRUE(StoryFunction::GetChallengeResult(battle, cleo, 16, 1, 3));
}

TEST_F(StoryRules, ABattleThatTheTablesLackIsNotResumedForEver) {
    Zephyk::Api::PlayStoryBattleRequest request;
    request.storyId = 123456;
    Saves().storyData.SetResumeBattleInfo(request, {}, false, 0);
    EXPECT_TRUE(StoryFunction::ShouldResumeBattle());
    EXPECT_FALSE(StoryFunction::GetBattleSetting());
    EXPECT_FALSE(StoryFunction::ShouldResumeBattle());
}

TEST_F(StoryRules, EveryBattleThatHasBegunCanBeFought) {
    UserData& player = Player();
    player.tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    Mirror::Party::PartyInfo party{Zephyk::Api::PartyInfo()};
    for (std::int32_t id = 1; id <= 5; id++) {
        player.unit.AddUnit(id);
        party.characters[std::size_t(id - 1)].characterId = id;
    }
    player.party.partyInfo.push_back(party);
    Zephyk::Api::PlayStoryBattleRequest request;
    request.sallyCharacter1Id = 4;
    request.sallyCharacter2Id = 2;
    request.sallyCharacter3Id = request.sallyCharacter4Id = request.sallyCharacter5Id = request.sallyCharacter6Id = -1;
    for (const story_master& battle : story_master::data()) {
        request.storyId = battle.story_master_id;
        Saves().storyData.SetResumeBattleInfo(request, {}, false, 0);
        const auto setting = StoryFunction::GetBattleSetting();
        ASSERT_TRUE(setting) << request.storyId;
        EXPECT_FALSE(setting->enemyTeam.battleCharacters.empty()) << request.storyId;
        EXPECT_NE(setting->enemyTeam.randomSeed, setting->playerTeam.randomSeed);
        EXPECT_TRUE(setting->enemyTeam.battleCharacters[0].isStray());
        EXPECT_FALSE(setting->playerTeam.battleCharacters[0].isStray()) << request.storyId;
        if (StoryType(battle.story_type) == StoryType::Instruction)
            continue; // a lesson brings its own party
        ASSERT_EQ(setting->playerTeam.battleCharacters.size(), 2U);
        EXPECT_EQ(setting->playerTeam.battleCharacters[0].character_id(), 4);
        EXPECT_GT(setting->playerTeam.partyPower, 0) << "as the members are now";
        EXPECT_EQ(setting->playerTeam.backupCharacters.size(), 3U);
    }

    player.tutorialData.state = Mirror::Tutorial::State::FinishedSelectBattle;
    const auto first = StoryFunction::GetBattleSetting();
    EXPECT_EQ(first->spec.modeParam, BattleSetting::NewUserTutorial_2);
    EXPECT_EQ(first->enemyTeam.aiDataMarrowfallMax, 0) << "beginners win the mini-game";
}

}
