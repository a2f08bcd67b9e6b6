#include "rules/battle/BattleSetting.hpp"
#include "rules/battle/Stats.hpp"
#include "support/client/DataBase.hpp"

#include <gtest/gtest.h>

namespace {

TEST(StatsTest, CountsAreAskedByWhatWasTrueWhenTheyWereMade) {
    using enum Stats::Counter;
    using Stats::MakeFlag;
    using Stats::Situation;
    Stats::Manager stats;
    stats.AddPhaseSituationFlag(MakeFlag(Situation::SSA, Situation::OpponentDown));
    stats.AddPhaseLog(KO);
    stats.AddPhaseLog(SentDamage, 700);
    EXPECT_EQ(stats.GetCount(KO), 0) << "not confirmed yet";
    stats.ConfirmPhaseLog(3);
    stats.ClearPhaseLog();
    stats.AddPhaseSituationFlag(Situation::OpponentDown);
    stats.AddPhaseLog(KO);
    stats.AddPhaseLog(SentDamage, 900);
    stats.ConfirmPhaseLog(4);

    EXPECT_EQ(stats.GetCount(KO), 2);
    EXPECT_EQ(stats.GetCount(KO, MakeFlag(Situation::SSA, Situation::OpponentDown)), 1);
    EXPECT_EQ(stats.GetCount(MakeFlag(KO, SentDamage), 0), 1602);
    EXPECT_EQ(stats.GetMax(MakeFlag(KO, SentDamage), MakeFlag(Situation::SSA)), 700);
    EXPECT_EQ(stats.GetMax(SentDamage, MakeFlag(Situation::Through)), 0);
    using Stats::Evaluator;
    EXPECT_TRUE(Evaluator::Evaluate(stats, MakeFlag(KO), 0, Evaluator::Method::GE, 2));
    EXPECT_FALSE(Evaluator::Evaluate(stats, MakeFlag(KO), 0, Evaluator::Method::G, 2));
    EXPECT_EQ(Stats::GetCounterUsedChargeSkill(CosmoType::C, true), UsedChargeSkillCBySSA);
}

TEST(CharacterMasterProxyTest, RankOpensSkillsAndAttributes) {
    TestEngine engine;
    AddDataBase(engine);
    const auto ofRank = [](std::int32_t rank) {
        return CharacterMasterProxy(1, -1, {.level = 1000, .rank = rank}, true);
    };
    const CharacterMasterProxy novice = ofRank(2), master = ofRank(12);
    EXPECT_EQ(novice.level(), 999);
    EXPECT_NE(novice.passive_skill_id(1), -1);
    EXPECT_EQ(novice.passive_skill_id(2), -1);
    EXPECT_NE(ofRank(3).passive_skill_id(2), -1);
    EXPECT_EQ(master.passive_skill_id(4), -1) << "only characters of stories have more than three";
    EXPECT_EQ(master.character_attribute_id(), CharacterMasterProxy::ToPlusAttribute(novice.character_attribute_id()));
    EXPECT_NE(master.character_attribute_id(), novice.character_attribute_id());

    const auto guest = CharacterMasterProxy::OfStory(101004001);
    EXPECT_EQ(guest.rank(), 0);
    EXPECT_EQ(guest.storyCharacterId(), 101004001);
    TeamInfo team{.battleCharacters = {novice}, .backupCharacters = {master}};
    EXPECT_EQ(team.GetCharacterMasterAt(1).rank(), 12);
}

}
