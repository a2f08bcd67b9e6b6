#include "protocol/messages/growth/PartyMessages.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

using namespace StandIn;
using namespace Zephyk::Api;

namespace {

/// A player who can pay for everything.
struct Kites : DirectClient, testing::Test {
    Kites() {
        Items& items = player.Get<Items>();
        items.zeny = items.vzpt = 1'000'000;
        for (std::int32_t material = 21; material <= 25; material++)
            items.counts[{ItemCategory::GENERIC_MATERIAL, material}] = 1'000;
    }

    std::int16_t Open(const std::vector<std::int32_t>& panels, std::int32_t classId = 1) {
        return Ask<UnlockBoostPanelResponse>(
                   UnlockBoostPanelRequest{
                       .characterId = HERO, .classId = classId, .panelIdList = panels, .nonce = ++nonce})
            .resultStatus;
    }
    std::int16_t Reach(std::int32_t classId) {
        return Ask<UnlockBoostBoardResponse>(
                   UnlockBoostBoardRequest{.characterId = HERO, .boardId = classId, .nonce = ++nonce})
            .resultStatus;
    }
    CharacterInfo& Hero() { return player.Get<Characters>().Find(HERO); }

    static constexpr std::int32_t HERO = 5;
    std::int64_t nonce = 0;
};

TEST_F(Kites, OpenOnlyPanelsThatHangOnOthers) {
    const std::int64_t zeny = player.Get<Items>().zeny;
    for (const auto& [panels, status] :
         {std::pair<std::vector<std::int32_t>, std::int16_t>{{24}, StatusCode::ERROR_UNLOCKCONDITION_LOCKED},
          {{4, 24}, StatusCode::ERROR_UNLOCKCONDITION_LOCKED}, // 12 lies between them
          {{0}, StatusCode::ERROR_CANNOT_BOOST_CORE},
          {{-1}, StatusCode::ERROR_UNLOCKCONDITION_LOCKED},
          {{61}, StatusCode::ERROR_UNLOCKCONDITION_LOCKED}})
        EXPECT_EQ(Open(panels), status) << testing::PrintToString(panels);
    EXPECT_EQ(Open({1}, 2), StatusCode::ERROR_BOOSTBOAD_LOCKED);
    EXPECT_EQ(player.Get<Items>().zeny, zeny);
    EXPECT_EQ(Open({24, 12, 4}), 0) << "in any order";
    EXPECT_EQ(Open({4}), StatusCode::ERROR_BOOSTPANEL_HAS_UNLOCKED);
    EXPECT_EQ(Hero().boostList[0].boostFlag, 1 << 24 | 1 << 12 | 1 << 4);
}

TEST_F(Kites, GiveWayToTheNextOnceTheFriendIsReady) {
    constexpr std::int64_t THIRTY_PANELS = (std::int64_t(1) << 31) - 2, LEVEL_100 = 130'000;
    Characters::AddExperience(Hero(), LEVEL_100);
    Hero().boostList[0].boostFlag = THIRTY_PANELS / 2 - 1;
    EXPECT_EQ(Reach(2), StatusCode::ERROR_NOT_ENOUGH_BOOSTED_PANEL);
    Hero().boostList[0].boostFlag = THIRTY_PANELS;
    Hero().charaLevel = 99;
    EXPECT_EQ(Reach(2), StatusCode::ERROR_UNLOCKCONDITION_LOCKED);
    Hero().charaLevel = 100;
    EXPECT_EQ(Reach(3), StatusCode::ERROR_BOOSTBOAD_LOCKED);
    EXPECT_EQ(Reach(2), 0);
    EXPECT_EQ(Reach(2), StatusCode::ERROR_BOOSTBOAD_UNLOCKED);

    Hero().boostList[1].boostFlag = THIRTY_PANELS;
    Hero().charaLevel = 200;
    EXPECT_EQ(Reach(3), StatusCode::ERROR_NOT_ENOUGH_CHARA_RANK);
    player.Get<Items>().counts[{ItemCategory::SHARD, HERO}] = 1'000;
    EXPECT_EQ(Reach(3), 0);
    EXPECT_EQ(Hero().boostList.size(), 3U);
}

}
