#include "scenes/equipment/EquipChange.hpp"
#include "ScreenTest.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/equipment/EquipChangeConfirmDialog.hpp"
#include "scenes/equipment/EquipChangeSelect.hpp"
#include "scenes/equipment/EquipWorkScene.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "standin/agent/Parties.hpp"
#include "support/client/DataBase.hpp"

namespace {

using namespace Zephyk::Api;

// Character ids, not places: in the first party FRIEND stands at place 0 and HERO at place 2.
constexpr std::int32_t HERO = 3, FRIEND = 1;
// Places within the six of an equipment set; HANDS is also compared with the group_id of a kind.
constexpr int HEAD = 0, HANDS = 1;

class EquipChangeTest : public ScreenTest {
protected:
    EquipChangeTest() { Download(); }

    // Searches only the first party and returns a reference into the client's own data, not a
    // copy. Somebody outside that party makes it throw instead of passing for one who wears
    // nothing.
    static const Mirror::Equips& WornBy(std::int32_t characterId) {
        for (const auto& member : Player().party.partyInfo[0].characters)
            if (member.characterId == characterId)
                return member.equips;
        throw std::runtime_error("nobody");
    }
    // Takes the place in the party, not the character id, so HERO is asked for with 2.
    std::vector<std::int64_t> WornOnServer(std::size_t place) {
        return game.world.Get<StandIn::Parties>().parties[0].partyCharacters[place].equipmentInsIds;
    }
    std::size_t Requests() { return std::size_t(game.world.servers.agent.Received(ChangeEquipmentRequest::CmdId)); }
    EquipChangeSelect& EnterFromHisPage(std::int32_t characterId) {
        CharacterDetailed::Open(characterId);
        Tap(*Screen<CharacterDetailed>().NomalObject->equipment.button, 1);
        ReadGuide();
        return Screen<EquipChangeSelect>();
    }
    /// One of those that fit beginners, too.
    static std::int64_t Piece(std::size_t number) {
        // The list is copied because the filter erases from it, while TapPiece needs the shown
        // list whole. What a number means depends on the part chosen: Piece(0) is a cap for the
        // head but gloves for the hands. at() throws if too few pieces are left.
        std::vector<std::int64_t> pieces = NvTmpData::Instance()->equipData.Equiplist();
        std::erase_if(pieces, [](std::int64_t id) { return LevelOf(id) > 1; });
        return pieces.at(number);
    }
    static std::int32_t LevelOf(std::int64_t id) {
        return EquipFunction::GetEquipData(EquipFunction::GetEquipItem(id).equipId)->cond_level;
    }
    void TapPiece(EquipChangeSelect& screen, std::int64_t id) {
        // Looks in the unfiltered list, since the place has to match the row on the screen. With
        // ids 40, 41, 42 shown, 41 gives place 1.
        const std::vector<std::int64_t>& shown = NvTmpData::Instance()->equipData.Equiplist();
        const auto place = int(std::ranges::find(shown, id) - shown.begin());
        Tap(*Entry<NvEquipListIcon>(*screen.List->List, place).EquipIcon->Button);
    }
    /// And agrees.
    void PutOn(EquipChangeSelect& screen, std::int64_t id) {
        TapPiece(screen, id);
        // Answers this one dialog only. A piece that another member has on brings up a second
        // question, so that case has to be tapped out step by step.
        Tap(*Screen<EquipChangeConfirmDialog>().buttons[1]);
        game.RunSeconds(0.5);
    }
};

TEST_F(EquipChangeTest, AFriendIsDressedFromHisPageEvenIfTheReplyIsLost) {
    EquipChangeSelect& screen = EnterFromHisPage(HERO);
    EXPECT_EQ(screen.Party->Current().CharaIcon->CharacterIcon->Status.number_->text,
              std::to_string(Player().unit.GetUnit(HERO)->level));
    const std::int64_t cap = Piece(0);
    PutOn(screen, Piece(0));
    Screen<EquipChangeSelect>();
    Tap(*screen.Party->Current().EquipArray[HANDS]->Button);
    const std::int64_t gloves = Piece(0);
    EXPECT_NE(gloves, cap) << "another part has other pieces";
    PutOn(screen, Piece(0));
    Screen<EquipChangeSelect>();
    EXPECT_EQ(WornBy(HERO), Mirror::CLEAR_EQUIP) << "nothing is saved yet";

    // Has to be set before the request goes out. The two calls of OnEquip act as a double tap,
    // which must not upset the retry.
    LoseReply(ChangeEquipmentRequest::CmdId);
    for (int finger = 0; finger < 2; finger++)
        screen.OnEquip();
    game.RunSeconds(0.5);
    Tap(*Screen<CommonDialog>().buttonRight); // try again
    const CharacterDetailed& page = Screen<CharacterDetailed>();
    EXPECT_EQ(page.CharacterId(), HERO);
    // The gain is the power counted with the active party minus the power counted without it. If
    // these were 1060 and 1000, the text must hold ">+60<"; the closing bracket keeps +60 from
    // matching within +600.
    const std::int32_t gain =
        CharacterParameterGenerator::Parameter(HERO, Player().party.activePartyIndex).total_power -
        CharacterParameterGenerator::Parameter(HERO).total_power;
    EXPECT_NE(page.Introduction->combat_power->text.find(">+" + std::to_string(gain) + "<"), std::string::npos)
        << "clothes count as in battle";
    EXPECT_EQ(WornBy(HERO), (Mirror::Equips{cap, gloves, -1, -1, -1, -1}));
    EXPECT_EQ(WornOnServer(2), (std::vector<std::int64_t>{cap, gloves, -1, -1, -1, -1}));
    Download(); // as after a restart
    EXPECT_EQ(WornBy(HERO), (Mirror::Equips{cap, gloves, -1, -1, -1, -1}));
}

TEST_F(EquipChangeTest, AWholePartyChangesClothesInOneRequest) {
    Tap(*Go<CharacterTop>().ways[3].button, 1);
    ReadGuide();
    // Looks the page up anew on each call, because the test leaves EquipChange and comes back to
    // it. The cast to a reference throws if the current item is of another type.
    const auto page = [this]() -> const EquipChangePartyNode& {
        return dynamic_cast<const EquipChangePartyNode&>(Screen<EquipChange>().Party->List->GetCurrentItem());
    };
    Tap(*page().Members[0]->EquipArray[HEAD]->Button, 1);
    EquipChangeSelect& screen = Screen<EquipChangeSelect>();
    const std::int64_t cap = Piece(0);
    PutOn(screen, Piece(0));
    screen.Party->OnRightArrow();
    game.RunSeconds(1);

    // The first member already has this piece on, so PutOn would stop short at the second dialog.
    TapPiece(screen, Piece(0));
    Tap(*Screen<EquipChangeConfirmDialog>().buttons[1]);
    Screen<CommonDialog>(); // somebody wears it
    game.PressBackKey();    // which means no
    Screen<EquipChangeSelect>();
    EXPECT_EQ(NvTmpData::Instance()->equipData.EquipCachList[0][HEAD], cap);
    TapPiece(screen, Piece(0));
    Tap(*Screen<EquipChangeConfirmDialog>().buttons[1]);
    Tap(*Screen<CommonDialog>().buttonRight);
    Screen<EquipChangeSelect>();
    // Agreeing takes the piece from the first member, whose place falls back to -1: one piece
    // can't be on two members.
    EXPECT_EQ(NvTmpData::Instance()->equipData.EquipCachList[0][HEAD], -1);
    // Piece(1) is on for a moment and then given up for Piece(0). That leaves it free, so the
    // first member can take it below without a question about another wearer.
    PutOn(screen, Piece(1));
    PutOn(screen, Piece(0)); // takes the place of that one again
    screen.Party->OnLeftArrow();
    game.RunSeconds(1);
    const std::int64_t hat = Piece(1);
    PutOn(screen, Piece(1));

    // Leaving with unsaved choices asks first. Staying must keep them, as the same choices are
    // sent right afterwards.
    game.PressBackKey();
    Tap(*Screen<CommonDialog>().buttonLeft); // stays
    Screen<EquipChangeSelect>();
    Tap(*screen.decideButton, 1);
    Screen<EquipChange>();
    EXPECT_EQ(Requests(), 1U);
    EXPECT_EQ(WornOnServer(0)[HEAD], hat);
    EXPECT_EQ(WornOnServer(1)[HEAD], cap);
    Tap(*page().Members[1]->CharaIcon->Button); // only a look
    Screen<CharacterDetailed>();
    game.PressBackKey();
    Screen<EquipChange>();
    game.PressBackKey();
    Screen<CharacterTop>();
}

TEST_F(EquipChangeTest, AMissingPieceIsMadeAndHisOwnGetsBetter) {
    EquipChangeSelect& screen = EnterFromHisPage(HERO);
    // Nothing is on his hands yet, so the work button leads to making a piece; once gloves are on,
    // the same button leads to improving them.
    Tap(*screen.Party->Current().EquipArray[HANDS]->Button);
    Tap(*screen.workButton, 1);
    ReadGuide();
    Screen<EquipCreate>();
    for (const std::int32_t kind : NvTmpData::Instance()->equipData.CreateList())
        EXPECT_EQ(EquipFunction::GetEquipData(kind)->group_id, HANDS);
    game.PressBackKey();
    EquipChangeSelect& again = Screen<EquipChangeSelect>();
    EXPECT_TRUE(again.Party->Current().EquipArray[HANDS]->OtherCursor->Active()) << "the same friend and part";
    const std::int64_t gloves = Piece(0);
    PutOn(again, gloves);
    Tap(*again.workButton, 1);
    Tap(*Screen<CommonDialog>().buttonRight); // without saving
    Screen<EquipPowerup>();
    EXPECT_EQ(NvTmpData::Instance()->equipData.SelectUniqeId, gloves);
    game.PressBackKey();
    Screen<EquipChangeSelect>();
    // No question this time: the choice was dropped on the way to EquipPowerup, so there is
    // nothing left to save.
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), HERO);
}

TEST_F(EquipChangeTest, WhoIsNotInThePartyWearsNothing) {
    constexpr std::int32_t STRANGER = 12;
    CharacterDetailed::Open(STRANGER);
    Tap(*Screen<CharacterDetailed>().NomalObject->equipment.button);
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<CharacterDetailed>();
}

TEST_F(EquipChangeTest, PiecesComeOffAndSomeAreStillTooBig) {
    // Changes the client's data alone, and before the screen is entered, so that it opens with the
    // piece already on.
    Player().party.partyInfo[0].characters[0].equips = {Player().item.equipItems.begin()->id, -1, -1, -1, -1, -1};
    EquipChangeSelect& screen = EnterFromHisPage(FRIEND);
    // Tapping what he already wears offers to take it off.
    TapPiece(screen, WornBy(FRIEND)[HEAD]);
    const auto& dialog = Screen<EquipChangeConfirmDialog>();
    EXPECT_EQ(dialog.ChangeLabel->text, Localized("EQM_2400"));
    Tap(*dialog.buttons[1]);
    Screen<EquipChangeSelect>();
    // A reference, so the last comparison reads the pending set as it is then, after both
    // refusals.
    const Mirror::Equips& shall = NvTmpData::Instance()->equipData.EquipCachList[0];
    EXPECT_EQ(shall, Mirror::CLEAR_EQUIP);

    const auto& shown = NvTmpData::Instance()->equipData.Equiplist();
    TapPiece(screen, *std::ranges::find_if(shown, [](std::int64_t id) { return LevelOf(id) > 50; }));
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<EquipChangeSelect>();
    // Comes after the level check, because it changes the conditions of the pieces. Piece(0)
    // passes the level filter, so the element is what turns it down. The plus makes a plain
    // function pointer of the lambda.
    ChangeRows<ItemGroup>(+[](item_equipment& kind) { kind.cond_element_id_a1 = 5; }); // which nobody has
    TapPiece(screen, Piece(0));
    EXPECT_EQ(Screen<CommonDialog>().dialogText->text, Localized("EQM_2602"));
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<EquipChangeSelect>();
    EXPECT_EQ(shall, Mirror::CLEAR_EQUIP);
    game.PressBackKey();
    Tap(*Screen<CommonDialog>().buttonRight); // leaves without saving
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), FRIEND);
    EXPECT_EQ(Requests(), 0U);
}

}
