#include "devtools/BattleChecker.hpp"
#include "ScreenTest.hpp"
#include "battle/team/TeamManager.hpp"
#include "devtools/AssetLoadProfile.hpp"
#include "devtools/DebugBattleRecord.hpp"
#include "devtools/DebugCharacterSelectViewer.hpp"
#include "devtools/DebugEquipSelectorScene.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "shell/dialogs/CommonDialog.hpp"

namespace {

using BattleCheck::DebugEquipSetting;

/// Any battle is set up by touch, and is there again at the next visit.
class BattleCheckerTest : public ScreenTest {
protected:
    void TapObject(const std::string& path, double seconds = 1) {
        finger.Tap(path);
        game.RunSeconds(seconds);
    }
    static void Choose(Dropdown& list, int option) {
        list.SetValue(option);
        list.onValueChanged(option);
    }
};

TEST_F(BattleCheckerTest, RemembersTeamAndEquipment) {
    Go<BattleChecker>();
    TapObject("BattleCheck/sceneObject/playerFighters");
    auto& viewer = Screen<DebugCharacterSelectViewer>();
    finger.Type(viewer.inputField->GetGameObject(), "DARA");
    game.RunSeconds(0.5);
    ASSERT_EQ(viewer.context->iconMax, 1) << "however it is written";
    auto& icon = Entry<DebugCharacterIcon>(*viewer.context, 0);
    finger.Type(icon.levelField->GetGameObject(), "1234");
    game.RunSeconds(0.5);
    Tap(*icon.selectButton);
    WritePicture();
    viewer.Close();
    EXPECT_EQ(Screen<BattleChecker>().playerPartyMainList->text, "chr_0004_dara:L999:R0");
    EXPECT_EQ(Screen<BattleChecker>().playerPartySubList->text, "");

    TapObject("BattleCheck/sceneObject/playerEquips");
    auto& equipment = Screen<DebugEquipSelectorScene>();
    Choose(*equipment.masterSelector, 1);
    const std::string worn = equipment.masterSelector->captionText->text;
    WritePicture();
    equipment.Close();
    Choose(*Screen<BattleChecker>().AIField, 1);
    Tap(*Screen<BattleChecker>().startBattleButton);
    ASSERT_TRUE(game.RunUntil([] { return CurrentSceneTag() == Battle::TAG; }));
    const BattleSetting& fought = BattleManager::Instance()->battleSetting;
    EXPECT_EQ(fought.playerTeam.battleCharacters.at(0).equipments().size(), 1);
    const auto stored = DeveloperState::Instance().Restore<BattleCheck::CheckedBattle>(BattleCheck::CheckedBattle::KEY);
    EXPECT_NE(stored->enemyTeam.aiDataAssetName, fought.enemyTeam.aiDataAssetName) << "the next one is as usual again";

    Go<BattleChecker>();
    EXPECT_EQ(Screen<BattleChecker>().playerPartyMainList->text, "chr_0004_dara:L999:R0");
    TapObject("BattleCheck/sceneObject/playerEquips");
    EXPECT_EQ(Screen<DebugEquipSelectorScene>().masterSelector->captionText->text, worn);
}

TEST_F(BattleCheckerTest, RecordsABattleAndPlaysItAgain) {
    const auto fight = [&](int mode) {
        auto& checker = Go<BattleChecker>();
        Choose(*checker.replayMode, mode);
        Choose(*checker.lastTurnField, 2); // the first turn
        WritePicture();
        Tap(*Screen<BattleChecker>().startBattleButton);
        EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == Battle::TAG; }));
        BattleManager::Instance()->isAutoPlay = mode == int(ReplayInfo::ReplayMode::Record);
        std::vector<TurnDigest::Line> turns;
        const auto isOver = [&] {
            if (BattleManager::IsExist())
                turns = BattleManager::Instance()->turnDigest.Lines();
            return CurrentSceneTag() == BattleChecker::TAG;
        };
        EXPECT_TRUE(game.RunUntil(isOver) || game.RunUntil(isOver)) << "a battle takes its time";
        return turns;
    };
    const std::vector<TurnDigest::Line> fought = fight(int(ReplayInfo::ReplayMode::Record));
    EXPECT_FALSE(fought.empty());
    EXPECT_EQ(fight(int(ReplayInfo::ReplayMode::Play)), fought);
}

TEST_F(BattleCheckerTest, AVictoryInAnEventIsRecordedWithItsPoints) {
    constexpr std::int32_t STAGE = 50001000;
    for (const auto result : {BattleManager::Result::Lose, BattleManager::Result::Win}) {
        Go<BattleChecker>().OnClickStoryListItem(STAGE, -1);
        Tap(*Screen<BattleChecker>().startBattleButton);
        Tap(*Screen<CommonDialog>().buttonLeft); // without the event's item
        ASSERT_TRUE(Lasts([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; }));
        BattleManager::Instance()->Terminate(result);
        Screen<BattleChecker>();
        const RankEventPointInfo& points = DeveloperState::Instance().PlayerBattleResultData().at(0).rankEventPointInfo;
        EXPECT_EQ(points.GetTotalPoint() > 0, result == BattleManager::Result::Win);
    }
}

TEST_F(BattleCheckerTest, ShowsASkillWithoutAFight) {
    UseCharacterModels(game.GetApplication()); // for the pictures
    Choose(*Go<BattleChecker>().artsPreviewMode, 3);
    Tap(*Screen<BattleChecker>().startBattleButton);
    ASSERT_TRUE(game.RunUntil([] { return CurrentSceneTag() == Battle::TAG; }));
    std::set<std::string> actions;
    bool tellsName = false;
    for (int step = 0; step < 80 && CurrentSceneTag() == Battle::TAG; step++) {
        const CharacterBase& player = BattleManager::Instance()->playerTeam->activeChara();
        actions.insert(player.GetActionName());
        tellsName |= game.ShowsNow(player.charaMaster().GetChargeSkillString(CosmoType::C, true));
        WritePicture();
        game.RunSeconds(0.25);
    }
    Screen<BattleChecker>();
    EXPECT_TRUE(actions.contains("SSASkillC"));
    EXPECT_TRUE(tellsName);
}

TEST_F(BattleCheckerTest, ABattleIsLoadedWithoutAFight) {
    Go<AssetLoadProfile>();
    TapObject("AssetLoadProfile/sceneObject/load", 0.1);
    ASSERT_TRUE(game.RunUntil([] { return BattleManager::IsExist(); }));
    ASSERT_TRUE(game.RunUntil([] { return !BattleManager::IsExist(); }));
    Screen<AssetLoadProfile>();
}

TEST_F(BattleCheckerTest, ShowsWhatASideDid) {
    Go<AssetLoadProfile>();
    Open<DebugBattleRecord>();
    Stats::Manager stats;
    for (const int damage : {30, 50}) {
        stats.AddPhaseLog(Stats::Counter::SentDamage, damage);
        stats.ConfirmPhaseLog(1);
        stats.ClearPhaseLog();
    }
    const std::string text = DebugBattleRecord::GetStatsLog(stats, DebugBattleRecord::RecordViewType::BS_Damage);
    EXPECT_TRUE(text.starts_with("\n【与ダメージ記録】\n\n最大与ダメージ数:50\n合計与ダメージ数:80\n\n")) << text;
}

TEST_F(BattleCheckerTest, AbilitiesOpenOneAfterTheOther) {
    std::int32_t id = -1;
    for (const item_equipment& row : item_equipment::data())
        if (DebugEquipSetting one{.MasterID = row.item_id}; one.AbilityTable(1) && one.AbilityTable(2))
            id = row.item_id;
    constexpr std::int32_t LOST = 10000;
    struct Case {
        std::array<std::int32_t, 3> chosen;
        std::array<bool, 3> isThere;
    };
    for (const auto& [chosen, isThere] :
         {Case{{0, 0, 0}, {true, false, false}}, Case{{0, 1, 1}, {true, true, true}},
          Case{{0, 0, 1}, {true, false, false}}, Case{{LOST, LOST, 1}, {true, false, false}}}) {
        const SEquipmentInfo info =
            DebugEquipSetting{.MasterID = id, .abilityIndexesInTable = chosen}.ToApplicationEquipData();
        const std::array found{info.ability1.abilityId >= 0, info.ability2.abilityId >= 0,
                               info.ability3.abilityId >= 0};
        EXPECT_EQ(found, isThere) << chosen[0] << chosen[1] << chosen[2];
    }
}

}
