#include "data/CharacterDefinitions.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/characters/CharacterSorting.hpp"
#include "scenes/tour/TourCast.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

class CharacterCardTest : public testing::Test {
protected:
    CharacterCardTest() : page(game.GoTo<TourCast>("TourCast")) {}

    SmallGame game;
    TourCast& page;
};

TEST_F(CharacterCardTest, ATapIsNoSwipe) {
    const GameObject& card = page.cards[2]->GetGameObject();
    Finger finger(game);
    finger.Swipe(card, {0, 200});
    EXPECT_NE(page.said->text, CharacterFunction::GetCardName(3));
    finger.Tap(card);
    EXPECT_EQ(page.said->text, CharacterFunction::GetCardName(3));
    EXPECT_TRUE(game.Log().empty());
}

TEST_F(CharacterCardTest, ShowsThePlayersCharacterByWhatListsAreSortedBy) {
    NvCharacterTapIcon& card = *page.cards[0];
    card.Setting(5, true);
    card.ViewParameter();
    EXPECT_TRUE(card.CharacterIcon->DiableImg->Enabled()) << "the player doesn't own it";

    Player().unit.AddUnit(5);
    auto& lists = Saves().party;
    const auto shown = [&](CharacterSorting::SortingCondition condition) {
        lists.UpdateSortType(int(condition));
        card.Setting(5, true);
        card.ViewParameter();
        return card.CharacterIcon->Status.number_->text;
    };
    const auto unit = Player().unit.GetUnit(5);
    EXPECT_EQ(shown(CharacterSorting::SortingCondition::Level), std::to_string(unit->level));
    EXPECT_EQ(shown(CharacterSorting::SortingCondition::Health),
              FormatNumber(std::int64_t(unit->parameter.health), "N0"));
    EXPECT_FALSE(card.CharacterIcon->DiableImg->Enabled());

    card.Setting(-1, false);
    EXPECT_FALSE(card.CharacterIcon->GetGameObject().Active());
}

TEST_F(CharacterCardTest, WhatAStoryDoesntSayIsAsOfTheCharacterItself) {
    ChangeRows<StoryGroup>(+[](story_character_master& row) {
        row.attribute_id = row.charge_skill_a_attribute_id = -1;
        row.charge_skill_b_attribute_id = CharacterAttribute::Non;
    });
    const NvCharacterIcon& card = *page.cards[0]->CharacterIcon;
    page.cards[0]->Setting(story_character_master::data()[0]);
    EXPECT_NE(card.AttributeIcon->sprite, "");
    EXPECT_NE(card.SkillIcon[0]->sprite, "");
    EXPECT_FALSE(card.SkillIcon[1]->Enabled()) << "a white field";
}

TEST_F(CharacterCardTest, AMemberTellsOfTheSkillThatItLends) {
    constexpr std::int32_t ID = 9;
    NvCharacterPartyIcon& member = *page.members[0];
    member.AddButtonEvent({}, {}, {}, {}, {});
    Player().unit.AddUnit(ID);
    member.Setting(ID, CosmoType::None, false, true);
    Finger(game).Tap(member.SkillButton->GetGameObject());
    game.RunSeconds(1);
    EXPECT_FALSE(PiledScene()) << "it lends none";

    member.Setting(ID, CosmoType::B, false, true);
    Finger(game).Tap(member.SkillButton->GetGameObject());
    game.RunSeconds(1);
    const auto spec = character_spec_master_novir::GetData(ID);
    const auto skill = CharacterFunction::GetSkillSpec(spec->charge_skill_b_id);
    EXPECT_TRUE(game.Shows(CharacterFunction::GetSkillName("CSN", skill->skill_ability_id)));
}

}
