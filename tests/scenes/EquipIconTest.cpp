#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "scenes/equipment/EquipIcons.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

TEST(EquipIcon, APieceInAListTellsWhichOneWasTapped) {
    SmallGame game;
    const SceneBase& home = game.GoTo("Home");
    auto& owned = UserDataRoot::Instance()->userData->item.equipItems;
    owned.emplace_back(Zephyk::Api::EquipmentInfo{.equipmentInsId = 11, .equipmentId = 1});
    owned.emplace_back(Zephyk::Api::EquipmentInfo{.equipmentInsId = 12, .equipmentId = 2});

    auto& node = Instantiate(Template<EquipListNode>{"EquipListNode"}, *home.sceneObject);
    std::vector<std::int32_t> heard;
    node.Setting(Free([&](std::int32_t index) { heard.push_back(index); }),
                 Free([&](std::int32_t index) { heard.push_back(-index); }),
                 Free([](int index, EquipListNode& shown) { shown.UpdateIcon(index); }));
    node.UpdateItem(1);
    game.Run(2);
    EXPECT_FALSE(node.EquipIcon->Empty->Active());
    Finger(game).Tap(node.GetGameObject());
    Finger(game).Hold(node.GetGameObject(), 2);
    EXPECT_EQ(heard, (std::vector{1, -1}));
    node.UpdateItem(-1);
    EXPECT_TRUE(node.EquipIcon->Empty->Active());
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST(EquipIcon, MarksAreKeptForEachPiece) {
    EquipSubIcons marks;
    marks.On(7, GeneralEquipIcon::CHECK | GeneralEquipIcon::NEW);
    marks.On(3, GeneralEquipIcon::CHECK);
    marks.Off(7, GeneralEquipIcon::NEW);
    EXPECT_EQ(marks.With(GeneralEquipIcon::CHECK | GeneralEquipIcon::NEW), (std::vector<std::int64_t>{3, 7}));
    marks.Clear(GeneralEquipIcon::CHECK);
    EXPECT_TRUE(marks.With(~0ULL).empty());
}

}
