/*
 * Checks equipment icons and detail dialogs at three depths: a list entry wired by hand in a small
 * game, dialogs opened over a client with downloaded data, and the store of marks with no game at
 * all. The list entry and the lock report through callbacks, so the tests collect what those say
 * before they compare. The same detail dialog serves owned pieces, which can be locked, and
 * others, for which the lock button is off.
 */
#include "ScreenTest.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/Parties.hpp"
#include "scenes/equipment/EquipDetailDialog.hpp"
#include "scenes/equipment/EquipIcons.hpp"
#include "scenes/equipment/NvEquipList.hpp"
#include "scenes/equipment/PartyEquipDetailDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <gtest/gtest.h>

namespace {

TEST(EquipIcon, APieceInAListTellsWhichOneWasTapped) {
    SmallGame game;
    const SceneBase& home = game.GoTo("Home");
    auto& owned = Player().item.equipItems;
    owned.emplace_back(Zephyk::Api::EquipmentInfo{.equipmentInsId = 11, .equipmentId = 1});
    owned.emplace_back(Zephyk::Api::EquipmentInfo{.equipmentInsId = 12, .equipmentId = 2});

    // The template entry lacks the node that handles taps. It is added here and given the entry's
    // panel and icon before Setting and UpdateItem are called.
    const auto& entry = Instantiate(Template<NvEquipListIcon>{"NvEquipListIcon"}, *home.sceneObject);
    auto& node = entry.GetGameObject().Add<EquipListNode>();
    node.panelObject = entry.panelObject;
    node.EquipIcon = entry.EquipIcon;
    std::vector<std::int32_t> heard;
    // The callbacks are for a tap, a hold and the filling of the entry. Holds are recorded with a
    // minus, so place 1 gives 1 and -1; place 0 would give the same number for both.
    node.Setting(Free([&](std::int32_t index) { heard.push_back(index); }),
                 Free([&](std::int32_t index) { heard.push_back(-index); }),
                 Free([](int index, EquipListNode& shown) { shown.UpdateIcon(index); }));
    node.UpdateItem(1);
    game.Run(2);
    EXPECT_FALSE(node.EquipIcon->Empty->Active());
    Finger(game).Tap(node.GetGameObject());
    Finger(game).Hold(node.GetGameObject(), 2);
    EXPECT_EQ(heard, (std::vector{1, -1}));
    // -1 is the place without a piece and brings up the empty frame.
    node.UpdateItem(-1);
    EXPECT_TRUE(node.EquipIcon->Empty->Active());
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

class EquipDetailTest : public ScreenTest {};

TEST_F(EquipDetailTest, TellsAllAboutAPieceAndLocksIt) {
    Download();
    ASSERT_FALSE(EquipFunction::UserEquip().empty());
    const EquipFunction::EquipItem& piece = EquipFunction::GetEquipItemAt(0);
    // The piece is held by reference and changes with the lock, so its old state is copied first.
    const bool wasLocked = piece.favorite;
    int changes = 0;
    EquipFunction::OpenOwnDetailDialog(piece.id, Free([&](bool isChanged) { changes += isChanged ? 1 : 0; }));
    const auto& dialog = Screen<EquipDetailDialog>();
    // If the piece starts unlocked, On is hidden here and Off is hidden after the tap.
    EXPECT_EQ(dialog.On->Active(), wasLocked);
    Tap(*dialog.FavoriteButton);
    WritePicture();
    EXPECT_EQ(dialog.Off->Active(), wasLocked);
    Tap(*dialog.buttons[0]);
    // The count rises only if the dialog reports a change. The piece is read after that report,
    // not right after the tap.
    ASSERT_TRUE(game.RunUntil([&changes] { return changes == 1; }));
    EXPECT_EQ(piece.favorite, !wasLocked);
    // Waits until the old dialog is gone, so that the next Screen call can't find it in place of
    // the new one.
    ASSERT_TRUE(game.RunUntil([] { return !PiledScene(); })) << "the answer comes first";

    EquipFunction::OpenDetailDialog(1);
    const auto& unowned = Screen<EquipDetailDialog>();
    EXPECT_FALSE(unowned.FavoriteButton->IsActiveAndEnabled());
    EXPECT_EQ(unowned.Effects->Ability[0]->detail->text, LanguageMasterData::GetLocalizeText("EQM_4008"));
}

TEST_F(EquipDetailTest, TellsWhatAnotherPlayersPartyWears) {
    using namespace Zephyk::Api;
    // Only the kind and the slots are given, with no powerup number, so the +1 expected below has
    // to come from them. In none, -1 marks the absent piece.
    const BattleCharacterEquipmentInfo cap{.equipmentId = 7,
                                           .slot1AbilityId = 100001,
                                           .slot1Effect1Param = 60,
                                           .slot2AbilityId = 100004,
                                           .slot2Effect1Param = 90,
                                           .slot3AbilityId = 0},
        none{.equipmentId = -1, .slot1AbilityId = -1, .slot2AbilityId = -1, .slot3AbilityId = -1};
    // Captures by copy, so the setup has its own pieces whenever the dialog runs it.
    OpenDialog<PartyEquipDetailDialog>([=](PartyEquipDetailDialog& dialog) {
        dialog.Setting({{.characterId = 4, .charaLevel = 61, .charaRank = 3, .equipmentInfoList = {cap, none}},
                        {.characterId = 9, .charaLevel = 12, .charaRank = 1}});
    });
    const auto& dialog = Screen<PartyEquipDetailDialog>();
    const NvCharacterEquipNode& first = *dialog.NodeArray[0];
    EXPECT_EQ(first.CharaIcon->CharacterIcon->Status.number_->text, "61");
    EXPECT_EQ(first.EquipArray[0]->EquipIcon->PowerupLabel->text, "+1");
    // The label has three cases: hidden for one who wears something, EQM_2101 for a member without
    // pieces, and EQM_2100 for a node without a member, as only two were passed in.
    EXPECT_FALSE(first.NoneLabel->GetGameObject().Active());
    EXPECT_EQ(dialog.NodeArray[1]->NoneLabel->text, Localized("EQM_2101"));
    EXPECT_EQ(dialog.NodeArray[2]->NoneLabel->text, Localized("EQM_2100"));
    EXPECT_FALSE(first.EquipArray[1]->GetGameObject().Active()) << "he wears nothing there";
    Tap(*first.EquipArray[0]->Button);
    EXPECT_FALSE(Screen<EquipDetailDialog>().FavoriteButton->IsActiveAndEnabled());
    game.PressBackKey();
    Screen<PartyEquipDetailDialog>();
}

TEST(EquipIcon, MarksAreKeptForEachPiece) {
    EquipSubIcons marks;
    marks.On(7, GeneralEquipIcon::CHECK | GeneralEquipIcon::NEW);
    marks.On(3, GeneralEquipIcon::CHECK);
    marks.Off(7, GeneralEquipIcon::NEW);
    // One matching bit is enough: 7 has lost NEW and 3 never had it, yet both are found through
    // CHECK. The ids come out ascending although 7 was marked first.
    EXPECT_EQ(marks.With(GeneralEquipIcon::CHECK | GeneralEquipIcon::NEW), (std::vector<std::int64_t>{3, 7}));
    // Takes the bit from both pieces at once. They had no other left, so even a mask of all bits
    // finds nothing.
    marks.Clear(GeneralEquipIcon::CHECK);
    EXPECT_TRUE(marks.With(~0ULL).empty());
}

}
