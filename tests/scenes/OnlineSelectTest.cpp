// A player looks for an opponent, chooses three of his six, and fights.

#include "ScreenTest.hpp"
#include "battle/BattleManager.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "engine/core/FrameClock.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/online/GhostOpponent.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "standin/agent/Rating.hpp"
#include "support/client/DataBase.hpp"

namespace {

class OnlineSelectTest : public ScreenTest {
protected:
    OnlineSelectTest() {
        Download();
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.sparesLonePlayers = true;
    }

    Select6_3& Search() {
        const ICommand standing = ClientRequest::RatingTopInfo(false);
        EXPECT_TRUE(game.RunUntil([&] { return !standing->KeepWaiting(); }));
        ChangeTo<Select6_3>([](Select6_3& select) { select.SetupOnline(0, {}); });
        return Screen<Select6_3>();
    }
    void Choose(const Select6_3& select) {
        for (std::size_t slot = 1; slot <= Select6_3::SELECT_NUM; slot++)
            Tap(*select.party[slot]->mTapIcon->Button);
    }
};

TEST_F(OnlineSelectTest, AGhostPlaysWhereNobodyElseDoes) {
    ChangeRows<StoryGroup>(+[](story_character_master& weak) { weak.health = 1; });
    const std::int32_t before = game.world.Get<StandIn::Rating>().points;
    const double begin = SceneRoot::Instance()->Clock().Time();
    const Select6_3& select = Search();
    const OpponentPanel& opponent = *select.online->opponent;
    EXPECT_TRUE(opponent.search->Active());
    ASSERT_TRUE(game.RunUntil([&] { return opponent.leader->Active(); }));
    EXPECT_NEAR(opponent.Clock().Time() - begin, 4, 1);
    EXPECT_FALSE(GeneralRoot::Instance()->GetUIBackButton()->Display());
    WritePicture();
    ASSERT_TRUE(game.RunUntil([&] { return opponent.team->Active(); }));
    Choose(select);
    WritePicture();
    Tap(*select.online->readyButton);
    ASSERT_TRUE(Lasts([] { return SceneRoot::Instance()->CurrentSceneTag() == Battle::TAG; }));
    const BattleManager& battle = *BattleManager::Instance();
    EXPECT_EQ(battle.battleSetting.playerTeam.battleCharacters.at(0).character_id(),
              Player().party.partyInfo[0].characters[1].characterId);
    EXPECT_EQ(battle.battleSetting.enemyTeam.battleCharacters.size(), 3U);
    BattleManager::Instance()->isAutoPlay = BattleManager::Instance()->isFastForward = true;
    ASSERT_TRUE(Lasts([] { return SceneRoot::Instance()->CurrentSceneTag() == BattleResultStory::TAG; }));
    Screen<BattleResultStory>();
    const auto rating = game.world.Get<StandIn::Rating>();
    ASSERT_EQ(rating.history.size(), 1U);
    EXPECT_LT(rating.history[0].enemyUserId, 0);
    EXPECT_GE(rating.points, before + 20);
}

}
