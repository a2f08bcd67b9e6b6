#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "scenes/characters/CharacterFunction.hpp"
#include "scenes/characters/CharacterSearcher.hpp"
#include "scenes/characters/CharacterSorting.hpp"
#include "scenes/equipment/BoostFunction.hpp"
#include "scenes/equipment/EquipFunction.hpp"
#include "scenes/events/BuffFunction.hpp"
#include "scenes/events/CampaignFunction.hpp"
#include "scenes/events/RankEventFunction.hpp"
#include "scenes/missions/MissionFunction.hpp"
#include "scenes/online/OnlineFunction.hpp"
#include "scenes/story/StoryFunction.hpp"
#include "shell/platform/TimeFunction.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

namespace {

/// The rules on the tables of the game, where every text and number must be found.
class Rules : public testing::Test {
protected:
    Rules() { LoadWrittenTables(*DataBaseRoot::Instance()->MasterData); }

    static UserData& Player() { return *UserDataRoot::Instance()->userData; }

    static void ExpectFilled(const std::string& text, std::int32_t id) {
        EXPECT_NE(text, "") << id;
        EXPECT_EQ(text.find('{'), std::string::npos) << id << ": " << text;
    }

    TestGame game;
};

TEST_F(Rules, EveryMissionSaysWhatToDo) {
    for (const mission_master& mission : mission_master::data())
        ExpectFilled(MissionFunction::GetMissionDetail(mission.mission_id), mission.mission_id);
}

TEST_F(Rules, EverySkillSaysWhatItDoes) {
    for (const character_spec_master_novir& spec : character_spec_master_novir::data())
        for (const std::int32_t id : {spec.charge_skill_a_id, spec.charge_skill_b_id, spec.charge_skill_c_id}) {
            const auto skill = CharacterFunction::GetSkillSpec(id);
            const auto levels = CharacterFunction::GetSkillLevelData(*skill);
            ExpectFilled(CharacterFunction::GetSkillName("CSN", skill->skill_ability_id), id);
            ExpectFilled(CharacterFunction::GetSkillDetail("CSD", *skill, levels->table[0], 0), id);
        }
}

TEST_F(Rules, FiltersAndOrdersOfCharacters) {
    for (std::int32_t id = 1; id <= 12; id++)
        Player().unit.AddUnit(id);
    std::vector<NvUnitInfo> units = NvUnitInfo::Convert(Player().unit.unitInfo);
    Saved::CharacterSearchParam param;
    const auto hits = [&] {
        CharacterSearcher::Search(units, CharacterSearcher::GetSearchConditions(param));
        return std::ranges::count(units, true, &NvUnitInfo::isHit);
    };
    EXPECT_EQ(hits(), 12);
    param.attribute.exclusionRed = true;
    EXPECT_EQ(hits(), 9) << "Aki, Enzo and Ivo are of the sun";
    param.acquisition = {true, true};
    EXPECT_EQ(hits(), 0);

    using Sorting = CharacterSorting::SortingCondition;
    CharacterSorting::Sort(units, {Sorting::Health, Saved::SortingType::Descending});
    for (std::size_t i = 1; i < units.size(); i++)
        EXPECT_GE(units[i - 1].proxy().unit_parameter().health, units[i].proxy().unit_parameter().health);
    CharacterSorting::Sort(units, {Sorting::CharaId, Saved::SortingType::Ascending});
    EXPECT_EQ(units.front().id, 1);
}

TEST_F(Rules, EquipmentIsPaidWithMaterials) {
    for (const item_equipment& kind : item_equipment::data())
        for (const auto mode : {EquipFunction::MODE::Create, EquipFunction::MODE::Powerup}) {
            const auto cost = EquipFunction::GetCostData(kind.item_id, 1, mode);
            ASSERT_GT(cost.size(), 1U) << kind.item_id;
            EXPECT_FALSE(EquipFunction::IsCheckCost(cost));
        }
    EXPECT_FLOAT_EQ(EquipFunction::GetEquipAbilityParam(199999, 15, 40), 6);
    EXPECT_FLOAT_EQ(EquipFunction::GetEquipAbilityParam(200000, 15, 3.3f), 0.49f);
    EXPECT_EQ(EquipFunction::GetCostData(item_equipment::data()[0].item_id, 3, EquipFunction::MODE::Powerup).size(),
              0U);
}

TEST_F(Rules, ASeasonIsMarkedUntilThePlayerIsTold) {
    const auto isMarked = [](const rating_battle_season& season) {
        TimeFunction::SetServerTime(TimeFunction::ToUnixTime(StoryFunction::GetDate(season.begin_date)) + 1000);
        return OnlineFunction::IsShowHomeAttention();
    };
    const MasterRows<rating_battle_season> seasons = rating_battle_season::data();
    const rating_battle_season& season = seasons[seasons.size() - 1];
    EXPECT_TRUE(isMarked(season));
    UserDataRoot::Instance()->localSaveData->onlineData.ShownStartDialog(season.season_id);
    EXPECT_FALSE(isMarked(season));
}

TEST_F(Rules, ASkippedBattlePaysOnlyForItsStage) {
    Player().party.partyInfo.emplace_back(Zephyk::Api::PartyInfo());
    const MasterRows<ranking_event_stages> stages = ranking_event_stages::data();
    RankEventFunction::SetupBattleResultBySkip(RankEventFunction::GetModeParamStory(&stages[0]), 0);
    const RankEventPointInfo info = RankEventFunction::GetPointInfo(&stages[0]);
    EXPECT_GT(info.GetTotalPoint(), 0);
    for (const RankEventPointInfo::Slot& slot : info.slots)
        EXPECT_TRUE(slot.point == 0 || ranking_score::GetScoreType(slot.scoreId) == 1);
    EXPECT_EQ(info.GetPoint(6) + info.GetPoint(-1), 0);
}

}
