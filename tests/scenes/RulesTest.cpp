#include "data/CharacterDefinitions.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/device/Device.hpp"
#include "engine/records/Tables.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/MissionManager.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/characters/CharacterSearcher.hpp"
#include "rules/characters/CharacterSorting.hpp"
#include "rules/characters/MasterCharacterId.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "rules/equipment/EquipTempData.hpp"
#include "rules/equipment/SEquipPlayerData.hpp"
#include "rules/events/BuffFunction.hpp"
#include "rules/events/CampaignFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "rules/gacha/GashaRates.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/characters/SkillData.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

namespace {

/// The rules on the tables of the game, where every text and number must be found.
class Rules : public testing::Test {
protected:
    Rules() { LoadWrittenTables(*DataBaseRoot::Instance()->MasterData); }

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

TEST_F(Rules, AMissionForAnyItemOfAKindNamesTheKind) {
    game.Speak(Language::English);
    ChangeRows<MissionGroup>(+[](mission_master& mission) {
        using Type = MissionFunction::MissionParamType;
        mission.param2_type = int(Type::ITEM_CATEGORY_ID);
        mission.param2_value = master::ItemCategory::GENERIC_MATERIAL;
        mission.param3_type = int(Type::ITEM_ID);
        mission.param3_value = -1;
        mission.mission_condition_id = 1;
        mission.overwite_condition_text_id = 514; // "“{1}”: win {0} battles"
    });
    EXPECT_TRUE(MissionFunction::GetMissionDetail(mission_master::data()[0].mission_id).starts_with("“materials”"));
}

TEST_F(Rules, WhatAMissionMayNameHasWords) {
    using Type = MissionFunction::MissionParamType;
    for (const auto& [type, id] : {std::pair(Type::ITEM_CATEGORY_ID, 1),
                                   {Type::CHARACTER_GROUP_ID, 1},
                                   {Type::ARTS_GROUP_ID, 11},
                                   {Type::ARTS_TYPE_ID, 100},
                                   {Type::BATTLE_RANK_ID, 1},
                                   {Type::RATING_BATTLE_SEASON_ID, 1}}) {
        const std::string text = MissionFunction::GetParamTypeText(int(type), id, false);
        ExpectFilled(text, int(type));
        EXPECT_EQ(text.find('_'), std::string::npos) << text;
    }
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

TEST_F(Rules, AttributesHaveTheirNames) {
    for (const character_attribute_master& row : character_attribute_master::data())
        EXPECT_EQ(CharacterFunction::GetAttributeName(row.attribute_id),
                  LanguageMasterData::GetLocalizeText(Format("PRM_{0:D4}", {row.attribute_name_id})));
    EXPECT_EQ(CharacterFunction::GetAttributeName(CharacterAttribute::Non),
              LanguageMasterData::GetLocalizeText("PRM_0299"));
}

TEST_F(Rules, NoChallengeIsMetByWhoeverComes) {
    const auto powerOfSix = [](std::int32_t level) {
        std::int32_t power = 0;
        for (std::int32_t id = 1; id <= 6; id++)
            power += CharacterMasterProxy(id, -1, {.level = level}).unit_parameter().total_power;
        return power;
    };
    enum Kind { SUPPORT_SKILLS_AT_MOST = 0, PARTY_SIZE_AT_MOST = 13, POWER_AT_LEAST = 25, POWER_AT_MOST = 26 };
    for (const story_challenge_master& row : story_challenge_master::data())
        for (const auto& [kind, number] :
             {std::pair(row.challenge1_id, row.challenge1_param1), std::pair(row.challenge2_id, row.challenge2_param1),
              std::pair(row.challenge3_id, row.challenge3_param1)}) {
            if (kind == SUPPORT_SKILLS_AT_MOST)
                EXPECT_EQ(number, 0) << "there is only one at a time";
            if (kind == PARTY_SIZE_AT_MOST)
                EXPECT_LT(number, 3) << "more never fight";
            if (kind == POWER_AT_LEAST)
                EXPECT_GT(number, powerOfSix(1)) << "beginners have that much";
            if (kind == POWER_AT_MOST)
                EXPECT_LT(number, powerOfSix(CharacterParameterGenerator::LEVEL_MAX)) << "nobody has more";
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

TEST_F(Rules, ACharacterIsKnownByTheNameThatOnlyItHas) {
    const auto read = DataAsset::Read("people", R"({"class": "MasterCharacterId", "info": [
        {"id": 1, "defineName": "AKI"}, {"id": 2, "defineName": "ONE"}, {"id": 2, "defineName": "OTHER"}]})");
    const auto& people = dynamic_cast<const MasterCharacterId&>(*read);
    EXPECT_EQ(people.GetDefineName(1), "AKI");
    EXPECT_EQ(people.GetDefineName(2), "");
    EXPECT_EQ(people.GetCharacter(3).id, 0);
}

TEST_F(Rules, EquipmentIsPaidWithMaterials) {
    for (const item_equipment& kind : item_equipment::data())
        for (const auto mode : {EquipFunction::MODE::Create, EquipFunction::MODE::Powerup}) {
            if (mode == EquipFunction::MODE::Create && kind.composition_id < 0)
                continue; // it can only be won
            const auto cost = EquipFunction::GetCostData(kind.item_id, 1, mode);
            ASSERT_GT(cost.size(), 1U) << kind.item_id;
            EXPECT_FALSE(EquipFunction::IsCheckCost(cost));
        }
    EXPECT_FLOAT_EQ(EquipFunction::GetEquipAbilityParam(199999, 15, 40), 6);
    EXPECT_FLOAT_EQ(EquipFunction::GetEquipAbilityParam(200000, 15, 3.3f), 0.49f);
    EXPECT_EQ(EquipFunction::GetCostData(item_equipment::data()[0].item_id, 3, EquipFunction::MODE::Powerup).size(),
              0U);
}

/// A column that a row lacks is 0, and mostly -1 says "none".
TEST_F(Rules, WhatARowLeavesOutIsNone) {
    ChangeRows<ItemGroup>(+[](item_equipment& kind) { kind.unlock_cost_id = -1; });
    ChangeRows<ItemGroup>(+[](item_medal& medal) { medal.num_limit = 0; });
    ChangeRows<ItemGroup>(+[](item_equipment_composition& price) {
        price = {.composition_id = price.composition_id, .material_item_type1 = 20, .material_item_id1 = 1};
    });
    ChangeRows<CharacterGroup>(+[](character_skill_improve_item& price) {
        price.material_item_type2 = price.material_item_id2 = price.material_item_num2 = 0;
        price.material_item_type3 = price.material_item_type4 = 20;
        price.material_item_id3 = price.material_item_id4 = -1;
    });
    ChangeRows<StoryGroup>(+[](story_character_master& fighter) { fighter.support_skill_num = -1; });
    const std::int32_t piece = item_equipment::data()[0].item_id;
    EXPECT_EQ(EquipFunction::GetCostData(piece, 0, EquipFunction::MODE::Create).size(), 2U) << "with the money";
    EXPECT_FALSE(EquipFunction::IsCheckCost(piece, EquipFunction::MODE::Powerup));
    const std::int32_t skill = character_spec_master_novir::data()[0].charge_skill_a_id;
    EXPECT_EQ(SkillData::Create(skill, 1, SkillData::Charge, 0).Materials().size(), 1U);
    EXPECT_TRUE(ranking_event_point_reward().Items().empty());
    EXPECT_GT(ItemParameter::GetItemCountLimit(master::ItemCategory::EXCHANGE, ItemParameter::MEDAL_ID), 1'000'000);
    EXPECT_EQ(CharacterMasterProxy::OfStory(story_character_master::data()[0].story_character_id).support_skill(),
              CosmoType::None);
    EXPECT_EQ(StoryFunction::GetChallengeName(-1, 0, 0), "");
    EXPECT_EQ(NumberedText("ASP_{0:D4}", -1), "");
}

TEST_F(Rules, WhomTheStoryTeachesAnotherSkillCallsItByItsName) {
    const auto nameOfB = [] {
        const auto fighter = CharacterMasterProxy::OfStory(story_character_master::data()[0].story_character_id);
        return fighter.GetChargeSkillString(CosmoType::B, false);
    };
    const std::string own = nameOfB();
    ChangeRows<StoryGroup>(+[](story_character_master& fighter) { fighter.charge_skill_b_id = 11; });
    EXPECT_NE(nameOfB(), own);
    EXPECT_EQ(nameOfB(), CharacterFunction::GetSkillName("CSN", CharacterFunction::GetSkillSpec(11)->skill_ability_id));
    ChangeRows<StoryGroup>(+[](story_character_master& fighter) { fighter.charge_skill_b_id = -1; });
    EXPECT_EQ(nameOfB(), own) << "not an empty plate";
}

TEST_F(Rules, ASeasonIsMarkedUntilThePlayerIsTold) {
    const auto isMarked = [](const rating_battle_season& season) {
        TimeFunction::SetServerTime(TimeFunction::ToUnixTime(StoryFunction::GetDate(season.begin_date)) + 1000);
        return OnlineFunction::IsShowHomeAttention();
    };
    const MasterRows<rating_battle_season> seasons = rating_battle_season::data();
    const rating_battle_season& season = seasons[seasons.size() - 1];
    EXPECT_TRUE(isMarked(season));
    Saves().onlineData.ShownStartDialog(season.season_id);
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

TEST_F(Rules, WhatABattleOfTheStormWasWorthIsKnownAgainFromWhatTheServerWasTold) {
    Player().party.partyInfo.emplace_back(Zephyk::Api::PartyInfo());
    const MasterRows<ranking_event_stages> stages = ranking_event_stages::data();
    RankEventBattleResultInfo& last = UserDataRoot::Instance()->runState.rankEventBattle;
    last = {.isWin = true, .elements = {1, 5, 3, 200, 900}};
    const RankEventPointInfo before = RankEventFunction::GetPointInfo(&stages[0]);
    last = {};
    RankEventFunction::SetupBattleResultAgain(stages[0],
                                              {.score1 = before.GetScore(0),
                                               .score2 = before.GetScore(1),
                                               .score3 = before.GetScore(2),
                                               .score4 = before.GetScore(3),
                                               .score5 = before.GetScore(4),
                                               .score6 = before.GetScore(5)},
                                              true, 0);
    const RankEventPointInfo after = RankEventFunction::GetPointInfo(&stages[0]);
    EXPECT_GT(after.GetPoint(1), 0);
    for (int slot = 0; slot < RankEventPointInfo::SLOTS; slot++)
        EXPECT_EQ(after.GetPoint(slot), before.GetPoint(slot)) << slot;
}

TEST_F(Rules, ACampaignRunsInItsTimeForWhomItIsMeant) {
    const std::size_t position = OriginalMasterData::PositionOf("EventGroup");
    DataBaseRoot::Instance()->MasterData->original.Replace(
        position, OriginalMasterData::GroupTypes()[position].read(PackTables(R"({
            "event_buff_effect": [
                {"event_buff_effect_id": 1, "event_buff_effect_type_param": 20000, "event_buff_effect_target_id": 0,
                 "event_buff_effect_detail_id": 1},
                {"event_buff_effect_id": 2, "event_buff_effect_type_param": 15000, "event_buff_effect_target_id": 5,
                 "event_buff_effect_target_param1": 20, "event_buff_effect_detail_id": 2}],
            "event_buff_master": [
                {"event_buff_id": 1, "begin_date": "2026-12-21 09:00", "end_date": "2026-12-22 09:00",
                 "event_buff_gamemode_id": 2, "event_buff_gamemode_param1": 60, "event_buff_effect_id": 1},
                {"event_buff_id": 2, "begin_date": "2026-12-21 09:00", "end_date": "2026-12-22 09:00",
                 "event_buff_gamemode_id": 4, "event_buff_gamemode_param1": -1, "event_buff_effect_id": 2},
                {"event_buff_id": 3, "begin_date": "soon", "end_date": "later", "event_buff_gamemode_id": 2,
                 "event_buff_gamemode_param1": -1, "event_buff_effect_id": 1}]
        })")));
    game.GetApplication().GetDevice().clock.uptime = [] { return std::int64_t(0); }; // no moment passes meanwhile
    const auto at = [](const char* utc) {
        DateTime time = DateTime::Parse(utc);
        time.kind = DateTimeKind::Utc;
        TimeFunction::SetServerTime(TimeFunction::ToUnixTime(time));
        return std::pair(BuffFunction::GetBuffIds(BuffFunction::GameMode::EventStory).size(),
                         CampaignFunction::GetCampaignInfosStory(60).size());
    };
    using Found = std::pair<std::size_t, std::size_t>;
    EXPECT_EQ(at("2026-12-20 23:59:59"), Found(0, 0)) << "the tables hold Japan time";
    EXPECT_EQ(at("2026-12-22 00:00"), Found(0, 1)) << "a bonus ends as this moment begins, its notice stays so long";
    EXPECT_EQ(at("2026-12-21 00:00"), Found(1, 1));

    EXPECT_TRUE(CampaignFunction::GetCampaignInfosStory(61).empty()) << "another event";
    const auto online = [] { return CampaignFunction::ExistsCampaign(CampaignCategory::Online); };
    MissionManager::Instance()->UpdateTotalUserExp(0, 20);
    EXPECT_TRUE(online());
    MissionManager::Instance()->UpdateTotalUserExp(0, 21);
    EXPECT_FALSE(online()) << "it is for newcomers";
}

TEST_F(Rules, PanelsThatShareAMaterialArePaidTogether) {
    const auto costOf = [](const std::vector<std::int32_t>& panels) { return BoostFunction::GetCost(1, 1, panels); };
    const BoostCostData one = costOf({1}), two = costOf({1, 2});
    ASSERT_EQ(one.cost.size(), 1U);
    ASSERT_EQ(two.cost.size(), 1U);
    EXPECT_EQ(two.cost[0].count, 2 * one.cost[0].count);

    const auto canPay = [] { return BoostFunction::IsCost(1, 1, {1, 2}); };
    Player().item.UpdateZeny(two.zeny);
    Player().item.UpdateVzpt(two.vzpt);
    EXPECT_FALSE(canPay());
    ItemParameter::UpdateItem(two.cost[0].itemType, two.cost[0].itemId, two.cost[0].count);
    EXPECT_TRUE(canPay());
    Player().item.UpdateVzpt(two.vzpt - 1);
    EXPECT_FALSE(canPay());
    EXPECT_FALSE(BoostFunction::IsCost(1, 1, {})) << "nothing is chosen";
}

TEST_F(Rules, PanelsAndClassesSayWhatTheyRaise) {
    const auto params = BoostFunction::GetParamData(1);
    const auto one = BoostFunction::GetParamParam(*params, 1, {1});
    ASSERT_EQ(one.size(), 1U);
    EXPECT_EQ(BoostFunction::GetParamParam(*params, 1, {1, 1}).begin()->second, 2 * one.begin()->second);
    EXPECT_GT(BoostFunction::GetClassupParam(1, 2).at(BoostFunction::LevelMax), 0);

    boost_panel_master board;
    board.table = {{.boost_id = 7, .boost_unlock_condition1 = 3, .boost_unlock_condition2 = 4}};
    const auto leadsAlone = [&](std::int32_t removed, const std::vector<std::int32_t>& selection) {
        return BoostFunction::IsConditionRelationship(board, 7, removed, selection);
    };
    EXPECT_TRUE(leadsAlone(3, {5}));
    EXPECT_FALSE(leadsAlone(3, {4})) << "there is another way";
    EXPECT_FALSE(leadsAlone(5, {}));
}

TEST_F(Rules, APlayerMeetsAPlayerOrTheComputerInHisPlace) {
    for (std::int32_t id = 1; id <= 6; id++)
        Player().unit.AddUnit(id);
    Zephyk::Api::PartyInfo party;
    for (std::uint8_t member = 1; member <= 6; member++)
        party.partyCharacters.push_back({.characterId = std::int16_t(member), .partyMemberId = member});
    Player().party.partyInfo.emplace_back(party);

    constexpr auto RATED = BattleSetting::OnlineBattleType::Rating;
    constexpr auto HOST = BattleSetting::FriendBattleType::Host;
    const BattleSetting duel = OnlineFunction::GetBattleSettingPvP(RATED, HOST, 0, 7);
    EXPECT_TRUE(duel.spec.isNetwork);
    EXPECT_TRUE(duel.playerInitiative) << "the smaller user id has it, on both devices";
    const BattleSetting other = OnlineFunction::GetBattleSettingPvP(RATED, HOST, 0, -7);
    EXPECT_FALSE(other.playerInitiative);
    EXPECT_NE(other.playerTeam.randomSeed, duel.playerTeam.randomSeed) << "made in the same moment";
    EXPECT_EQ(duel.playerTeam.battleCharacters.size(), 3U);

    auto& battle = Player().onlineData.battleInfo;
    battle.characterIds = {2, 4};
    battle.storyPartyId = 3001;
    battle.ghostAllCharacterIds = {30011, 30012, 30013, 30014};
    battle.ghostSelCharacterIds = {30013, 30011};
    const BattleSetting ghost = OnlineFunction::GetBattleSettingGhost();
    EXPECT_FALSE(ghost.spec.isNetwork);
    EXPECT_EQ(ghost.playerTeam.battleCharacters.size(), 2U);
    EXPECT_EQ(ghost.enemyTeam.battleCharacters.size(), 2U);
    EXPECT_EQ(ghost.enemyTeam.backupCharacters.size(), 2U);
    EXPECT_FALSE(ghost.enemyTeam.aiDataAssetName.empty());
    EXPECT_FALSE(ghost.enemyTeam.battleCharacters[0].isStray()) << "it stands for a player's friend";
    EXPECT_NE(ghost.playerTeam.randomSeed, ghost.enemyTeam.randomSeed);
    EXPECT_TRUE(stage_master::GetData(ghost.stage.id)) << "no such place: " << ghost.stage.id;
}

TEST_F(Rules, WhatAMemberCantWearIsKnown) {
    Player().unit.AddUnit(1);
    std::int64_t instanceId = 1;
    for (const item_equipment& kind : item_equipment::data())
        Player().item.equipItems.emplace_back(
            Zephyk::Api::EquipmentInfo{.equipmentInsId = instanceId++, .equipmentId = kind.item_id});
    Mirror::Party::PartyInfo::PartyCharacter member;
    member.characterId = 1;
    member.equips = {1, 2, 99999, -1, -1, -1};
    const SEquipPlayerData wears(0, member);
    EXPECT_EQ(wears.equip_data_list, (std::vector{0, 1, -1, -1, -1, -1}));
    EXPECT_EQ(wears.GetEquipUniqeIdList()[1], 2);
    for (const std::int32_t id : wears.cond_disable_list)
        EXPECT_NE(item_equipment::GetData(id)->cond_element_id_a1, -1) << id;
}

TEST_F(Rules, EquipmentListsFollowThePlayersFilterAndOrder) {
    using List = EquipTempData::ListType;
    using Condition = Saved::Equip::SortingCondition;
    using Ids = std::vector<std::int64_t>;
    Saved::Equip& settings = Saves().equip;
    // One piece for each part, and the third part twice
    for (const std::int32_t kind : {1, 2, 3, 4, 5, 6, 3}) {
        ASSERT_EQ(item_equipment::GetData(kind)->group_id, kind - 1);
        const auto id = std::int64_t(10 + Player().item.equipItems.size());
        Player().item.equipItems.emplace_back(Zephyk::Api::EquipmentInfo{.equipmentInsId = id,
                                                                         .equipmentId = kind,
                                                                         .slot1AbilityId = -1,
                                                                         .slot2AbilityId = -1,
                                                                         .slot3AbilityId = -1});
    }
    Player().item.equipItems[4].favorite = true;

    EquipTempData lists;
    const auto list = [&](Condition condition, Saved::SortingType order, const Saved::Equip::FilterParam& filter) {
        settings.UpdateSortType(List::Sale, std::int32_t(condition));
        settings.UpdateOrderType(List::Sale, order);
        settings.UpdateFilterParam(List::Sale, filter);
        lists.SetupEquipList(List::Sale);
        return lists.Equiplist();
    };
    constexpr auto UP = Saved::SortingType::Ascending, DOWN = Saved::SortingType::Descending;
    EXPECT_EQ(list(Condition::Acquisition, DOWN, {}), (Ids{16, 15, 14, 13, 12, 11, 10}));
    EXPECT_EQ(list(Condition::Part, UP, {}), (Ids{15, 14, 12, 16, 13, 11, 10}));
    EXPECT_EQ(list(Condition::Favorite, DOWN, {}), (Ids{14, 16, 15, 13, 12, 11, 10}));
    EXPECT_EQ(list(Condition::Acquisition, UP, {.part = 0b111011}), (Ids{12, 16}));
    EXPECT_EQ(list(Condition::Acquisition, UP, {.reinforcement = 1}), Ids{}) << "none has an ability";
    EXPECT_EQ(list(Condition::Acquisition, UP, {.powerup = 1}).size(), 7U) << "there are no materials";
    EXPECT_EQ(list(Condition::Acquisition, UP, {.powerup = 3}), Ids{});
    lists.ChangePartFilter = 0b111110;
    EXPECT_EQ(list(Condition::Acquisition, UP, {}), Ids{10});

    lists.SelectCharacter = 2;
    lists.AddViewEquipUniIdTmpList(10);
    EXPECT_FALSE(lists.isNewEquipeIcon(10));
    lists.Clear();
    EXPECT_TRUE(lists.isNewEquipeIcon(10));
    EXPECT_EQ(lists.SelectCharacter, 2);
    lists.ViewEquipListAllAupdate();
    EXPECT_FALSE(lists.isChangeViewEquip());

    lists.SetupCreateList();
    const auto all = item_equipment::data();
    EXPECT_EQ(lists.CreateList().size(), all.size());
    EXPECT_EQ(item_equipment::GetData(lists.CreateList().front())->cond_level,
              std::ranges::max(all, {}, &item_equipment::cond_level).cond_level);
}

TEST_F(Rules, AFeatherWaitsForItsWeathervane) {
    constexpr std::int32_t LETTERS = 1, FEATHER = 3, TICKET = master::ItemCategory::GASHA_TICKET;
    TimeFunction::SetServerTime(TimeFunction::ToUnixTime(StoryFunction::GetDate("2026-12-24 12:00")));
    EXPECT_FALSE(GashaFunction::HasTicketFor(*gasha_series::GetData(FEATHER)));
    ItemParameter::UpdateItem(TICKET, 1, 1);
    EXPECT_TRUE(GashaFunction::HasTicketFor(*gasha_series::GetData(FEATHER)));
    EXPECT_FALSE(GashaFunction::HasTicketFor(*gasha_series::GetData(LETTERS)));
}

/// The first spin costs less. Its odds stand beside the usual ones, and the player begins with those that hold now.
TEST_F(Rules, OddsOfASpecialPriceStandBesideTheUsualOnes) {
    constexpr std::int32_t SPECIAL = 3, USUAL = 4, TEN = 5;
    ChangeRows<GashaGroup>(+[](gasha_pack& pack) {
        if (pack.gasha_pack_id == TEN)
            pack.step_number = -1;
    });
    ChangeRows<GashaGroup>(+[](gasha_table& table) {
        if (table.gasha_pack_id == USUAL)
            table.lottery_num = 1;
    });
    const std::vector<GashaRates::Page> pages = GashaRates::PagesOf(
        {{.gashaPackId = USUAL, .gashaSeriesId = 2, .maxStep = 2, .stepNumber = 2}, {.gashaPackId = TEN}});
    ASSERT_EQ(pages.size(), 2);
    ASSERT_EQ(pages[0].choices.size(), 2);
    EXPECT_EQ(pages[0].choices[0].pack.gasha_pack_id, SPECIAL);
    EXPECT_EQ(pages[0].choices[pages[0].first].pack.gasha_pack_id, USUAL);
    EXPECT_EQ(pages[1].choices[0].pack.gasha_pack_id, TEN);
}

}
