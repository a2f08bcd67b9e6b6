#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/player/UserData.hpp"
#include "scenes/characters/CharacterGages.hpp"
#include "shell/spare/RatingPointGageController.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

namespace {

class GageTest : public testing::Test {
protected:
    static constexpr std::int32_t CHARACTER = 1;

    GageTest() {
        game.Speak(Language::English);
        Player().unit.AddUnit(CHARACTER);
    }

    template <class T>
    T& Add(Ref<TextExpansion> T::* text) {
        T& gage = game.AddObject("gage").Add<T>();
        gage.gauge = &game.AddObject("bar").Add<CommonGage>();
        gage.*text = &game.AddObject("text").Add<TextExpansion>();
        return gage;
    }
    static std::int64_t ExpAt(std::int32_t level) {
        return exp_master::data()[static_cast<std::size_t>(level - 1)].exp_num;
    }

    SmallGame game;
};

TEST_F(GageTest, ExperienceGrowsLevelByLevel) {
    auto& gage = Add(&CharacterExpGageController::expGaugeText);
    gage.gageUpdateTime = 0.9f;
    std::string levels;
    bool isOver = false;
    const std::int64_t half = (ExpAt(5) + ExpAt(6)) / 2;
    gage.SetupExpGage(CHARACTER, ExpAt(3), half, Free([&isOver] { isOver = true; }),
                      Free([&levels](int level) { levels += std::to_string(level) + " "; }));
    game.RunSeconds(0.45);
    EXPECT_EQ(levels, "4 ");
    EXPECT_NEAR(gage.gauge->GageValue(), 0.5f, 0.1f);
    game.RunSeconds(0.6);
    EXPECT_EQ(levels, "4 5 ");
    EXPECT_TRUE(isOver);
    EXPECT_NEAR(gage.gauge->GageValue(), 0.5f, 0.02f);
    EXPECT_EQ(gage.expGaugeText->text, "NEXT " + std::to_string(ExpAt(6) - half));

    int passed = 0;
    gage.SetupExpGage(CHARACTER, ExpAt(3), ExpAt(9));
    gage.SkipExpGage(CHARACTER, ExpAt(9), Free([&passed] { passed++; }));
    gage.SkipExpGage(CHARACTER, ExpAt(9), Free([&passed] { passed++; }));
    EXPECT_EQ(passed, 1);
    gage.SetupExpGage(CHARACTER, 1'000'000'000);
    EXPECT_EQ(gage.gauge->GageValue(), 1);
    EXPECT_EQ(gage.expGaugeText->text, "");
}

TEST_F(GageTest, ShardsNeverPassWhatIsNeeded) {
    auto& gage = Add(&CharacterShardGageController::shardText);
    gage.SetupGage(3, 12, 10);
    EXPECT_EQ(gage.shardText->text, "3 / 10");
    game.RunSeconds(1.2);
    EXPECT_EQ(gage.shardText->text, "10 / 10");
    EXPECT_EQ(gage.gauge->GageValue(), 1);
}

TEST_F(GageTest, RatingRisesAndFallsRankByRank) {
    auto& gage = Add(&RatingPointGageController::nextRatingPointText);
    gage.gageUpdateTime = 0.2f;
    const auto ranks = rating_battle_rank::data();
    const auto move = [&](std::size_t from, std::size_t to) {
        int steps = 0;
        bool isOver = false;
        gage.SetupGage(ranks[from].rank_up_point, ranks[to].rank_up_point, Free([&steps] { steps++; }),
                       Free([&isOver] { isOver = true; }));
        game.RunSeconds(3);
        EXPECT_TRUE(isOver);
        return steps;
    };
    EXPECT_EQ(move(1, 3), 2);
    EXPECT_EQ(move(3, 1), 2);
    EXPECT_EQ(move(1, 1), 0);
    const std::size_t last = ranks.size() - 1;
    EXPECT_EQ(move(last, last - 1), 1);
    EXPECT_EQ(move(last - 1, last), 1);
    EXPECT_EQ(gage.gauge->GageValue(), 1);
    EXPECT_EQ(gage.nextRatingPointText->text, "0");
}

}
