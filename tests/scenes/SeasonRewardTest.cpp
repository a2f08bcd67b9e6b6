#include "data/ItemGains.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/OnlineFunction.hpp"
#include "scenes/online/OnlineSeasonRewards.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

namespace {

TEST(SeasonReward, TellsTheRankOrThePlace) {
    using Mode = OnlineBattleSeasonRewardDialog::Mode;
    SmallGame game;
    game.Speak(Language::English);
    game.GoTo("Home");
    constexpr const char* WHERE = "Look in your present box.";
    const auto open = [&](Mode mode, std::int32_t seasonId, std::int32_t number) {
        const std::int16_t code = mode == Mode::Ranking ? ItemInsAdd::SendPresent : 0; // or given at once
        OpenDialog<OnlineBattleSeasonRewardDialog>(Free([=](OnlineBattleSeasonRewardDialog& dialog) {
            dialog.Setup(mode, seasonId, {{.resultCode = code, .item = {master::ItemCategory::EXP, 1, 12}}}, number);
        }));
        game.RunSeconds(1);
    };
    const std::int32_t season = rating_battle_season::data()[0].season_id;
    open(Mode::Ranking, season, 1234);
    EXPECT_TRUE(game.Shows("No. 1,234") && game.Shows("12") && !game.ShowsNow(OnlineFunction::GetRankName(4)));
    EXPECT_TRUE(game.Shows(WHERE));
    game.PressBackKey();
    open(Mode::Season, season, 4);
    EXPECT_TRUE(game.Shows(OnlineFunction::GetRankName(4)) && !game.ShowsPartNow("No. "));
    EXPECT_FALSE(game.ShowsNow(WHERE));
    game.PressBackKey();
    open(Mode::Season, 99999, 4); // the tables are older than the season
    EXPECT_TRUE(game.Shows(OnlineFunction::GetRankName(4)));
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

}
