#include "ScreenTest.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/battle/GetFriendshipRewardDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

namespace {

using FriendshipRewardTest = ScreenTest;

TEST_F(FriendshipRewardTest, EachCharacterThanksThePlayerItself) {
    constexpr std::array CHARACTERS{1, 7};
    for (const std::int32_t character : CHARACTERS) {
        OpenDialog<GetFriendshipRewardDialog>([character](GetFriendshipRewardDialog& dialog) {
            dialog.Setup(character, {master::ItemCategory::EXP, 1, 12}, 1, 900, 1100);
        });
        auto& dialog = Screen<GetFriendshipRewardDialog>();
        EXPECT_EQ(dialog.onePic->GetInChildren<Image>().at(0)->sprite,
                  Format("character/onepic/sprite/{0:D4}", {character}));
        Tap(*dialog.buttons[0]);
    }
}

}
