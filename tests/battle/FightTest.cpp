/*
 * Plays one turn of a battle of one against one and checks who plays which action, and at which
 * frame of the attacker's action a blow lands. Begin builds a new engine and battle, runs to the
 * command phase and reserves a charge skill for the player's side and a pass for the enemy's. The
 * test then steps on with RunUntil, whose condition often serves as a probe that records something
 * before each frame. DuelTest takes the player's reservation back and starts the same skill on
 * both sides by hand.
 */
#include "battle/BattleManager.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/field/HitboxManager.hpp"
#include "battle/field/Projectile.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/AbilityGroup.hpp"
#include "engine/loading/Template.hpp"
#include "support/client/BattleRun.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

/// One against one, as players see it.
class FightTest : public testing::Test {
protected:
    // The texts are pieces of JSON: skillA holds the keys of "SkillA" without their brackets, and
    // otherActions has to begin with a comma, because it is joined on behind that action. Without
    // skillA, otherActions is ignored. ownData is put in place for each name under "characters". A
    // failed ASSERT leaves only this method, not the test that called it.
    void Begin(const std::string& skillA = {}, const std::string& ownData = {}, const std::string& otherActions = {}) {
        // The reference is dropped before the engine its battle lives in, and the old engine is
        // gone before the new one is made. That lets a test call Begin several times.
        battle = {};
        engine.reset();
        Content content = BattleContent();
        if (!skillA.empty()) {
            content.Add("data/other.json", R"({"class": "DocumentHolder", "actions": [
                {"id": 4, "name": "SkillA", "frameCount": 60, "keys": [)" +
                                               skillA + "]}" + otherActions + "]}");
            content.Add("templates/BattleCharacterWrapper.json", R"({"component": "CharacterBase",
                "add": {"OrvelEngine": {"orvelDocuments": ["action/common", "other"]}}})");
        }
        if (!ownData.empty())
            for (const std::string& name : content.NamesIn("characters"))
                content.Add("data/Character/Data/Battle/" + name + ".json", ownData);
        // The content is moved away here, so all that is added to it has to come before.
        engine = std::make_unique<TestEngine>(BattleTypes(), std::move(content));
        AddDataBase(*engine);
        battle = &Instantiate(Template<BattleManager>{"Battle"}, engine->AddObject("scene"));
        BattleSetting setting;
        setting.playerTeam.battleCharacters =
            setting.enemyTeam.battleCharacters = {CharacterMasterProxy::OfStory(101004001)};
        setting.spec.timeLimit = -1;
        battle->SetBattleSetting(setting);
        battle->StartCoroutine(Prepare(battle));
        // The role stays None until Prepare has started the flow, so this waits for the building
        // of the battle, and the next line for the first command phase.
        ASSERT_TRUE(engine->RunUntil([&] { return battle->currentFlowRole() != FlowRole::None; }));
        ASSERT_TRUE(RunUntil([&] { return battle->currentFlowRole() == FlowRole::CommandPhase; }));
        battle->playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 1);
        ASSERT_TRUE(battle->playerTeam->command->ReserveCommand_ChargeSkill(CosmoType::A));
        battle->enemyTeam->command->ReserveCommand_Through(CommandThroughCause::Skip);
    }
    // Takes the reference by value, so the coroutine keeps its own copy while it waits for
    // Initialize.
    static Routine Prepare(Ref<BattleManager> battle) {
        co_yield battle->Initialize();
        battle->StartBattleFlow();
    }
    bool RunUntil(const std::function<bool()>& isReached) {
        // Up to 2000 steps of 1/60 make about 33 seconds of battle. The condition is asked before
        // each step and once more on return, so it is asked twice in the frame that fulfils it. A
        // condition that records something must bear that, as Watch does by leaving out a name
        // that repeats the last one.
        for (int frame = 0; frame < 2000 && !isReached(); frame++)
            engine->GetApplication().Step(1.0 / 60);
        return isReached();
    }
    /// What a side's character plays until the end of the turn.
    static void Watch(const TeamManager& team, std::vector<std::string>& played) {
        if (const std::string name = team.activeChara().GetActionName(); played.empty() || played.back() != name)
            played.push_back(name);
    }

    // Declared before the battle, so that the reference to the battle is destroyed first.
    std::unique_ptr<TestEngine> engine;
    Ref<BattleManager> battle;
};

TEST_F(FightTest, TheAttackerStepsAndStrikesAndTheOtherReelsWhenItIsHit) {
    Begin();
    std::vector<std::string> attacker, struck;
    float frameOfHit = 0;
    EXPECT_TRUE(RunUntil([&] {
        Watch(*battle->playerTeam, attacker);
        Watch(*battle->enemyTeam, struck);
        // Zero means that no hit has been seen yet, so only the first frame of "DmgStand" is kept.
        // Watch has run just before, so the list is not empty when back() is called.
        if (struck.back() == "DmgStand" && frameOfHit == 0)
            frameOfHit = battle->playerTeam->activeChara().orvelEngine->CurrentFrame();
        return battle->currentFlowRole() == FlowRole::TurnEnd;
    }));
    EXPECT_EQ(attacker, (std::vector<std::string>{"Idle", "BattleStart", "Idle", "SkillA", "Idle",
                                                  "ChangeIn_SupportSkill", "Idle"}));
    EXPECT_EQ(struck, (std::vector<std::string>{"Idle", "DmgStand", "Idle"}));
    EXPECT_NEAR(frameOfHit, 27, 1.5);
    EXPECT_TRUE(engine->Log().empty());
}

TEST_F(FightTest, TwoWhoHoldEachOtherGoOn) {
    Begin(R"({"frameRange": [5, 20], "Opponent": {"method": "Pause"}})");
    CharacterBase &player = battle->playerTeam->activeChara(), &enemy = battle->enemyTeam->activeChara();
    // Each holds the other from frame 5 to 20 of the same skill. If neither were let go, both
    // would go on acting until RunUntil gives up after 2000 frames.
    for (CharacterBase* const fighter : {&player, &enemy})
        fighter->PlayAction("SkillA", 0, true);
    EXPECT_TRUE(RunUntil([&] { return !player.IsActing() && !enemy.IsActing(); }));
}

TEST_F(FightTest, WhoHaltsKeepsNobodyWaiting) {
    // Gives an action of 40 frames that stops at 10, with a leading comma so that several can be
    // strung together for Begin.
    const auto halting = [](int id, const std::string& name, const std::string& keys = {}) {
        return R"(, {"id": )" + std::to_string(id) + R"(, "name": ")" + name + R"(", "frameCount": 40, "labels": [
                   {"name": "for good", "frameRange": [10, 20], "method": "Stop"}], "keys": [)" +
               keys + "]}";
    };
    // The key at 30 lies behind the stop at 10 to 20, so the enemy's "DmgStand" at the end shows
    // that the blow came all the same.
    const std::string blow = R"({"frameRange": 30, "Hitbox": {"damageStateName": "DmgStand"}})";
    Begin(blow, {},
          halting(1, "BattleStart") + halting(4, "SkillA", blow) + halting(16, "DmgStand") +
              halting(14, "ChangeIn_SupportSkill"));
    EXPECT_TRUE(RunUntil([&] { return battle->currentFlowRole() == FlowRole::TurnEnd; }));
    // Neither is back in "Idle": the turn ends while both still play their halting actions.
    EXPECT_EQ(battle->playerTeam->activeChara().GetActionName(), "ChangeIn_SupportSkill");
    EXPECT_EQ(battle->enemyTeam->activeChara().GetActionName(), "DmgStand");
}

TEST_F(FightTest, OnlyAnAttackStrikes) {
    // The support action's hitbox names "DmgFallDown", which the skill does not, so a strike from
    // it would show up in the enemy's list.
    Begin(R"({"frameRange": 10, "Hitbox": {"damageStateName": "DmgStand"}})", {},
          R"(, {"id": 14, "name": "ChangeIn_SupportSkill", "frameCount": 40, "keys": [
               {"frameRange": 10, "Hitbox": {"damageStateName": "DmgFallDown"}}]})");
    std::vector<std::string> struck;
    EXPECT_TRUE(RunUntil([&] {
        Watch(*battle->enemyTeam, struck);
        return battle->currentFlowRole() == FlowRole::TurnEnd;
    }));
    EXPECT_EQ(struck, (std::vector<std::string>{"Idle", "DmgStand", "Idle"}));
}

TEST_F(FightTest, WhoIsThrownIsStruckAsHeLands) {
    Begin(R"({"frameRange": 10, "Opponent": {"method": "SetAction", "stringValue": "Thrown"}})", {},
          R"(, {"id": 900, "name": "Thrown", "frameCount": 40, "keys": [{"frameRange": 20, "Hitbox": {
               "damageStateName": "DmgFallDown", "isHitSelf": true, "ignoreDeadBranch": true}}]})");
    CharacterBase& thrown = battle->enemyTeam->activeChara();
    // With one point of health left, the blow he takes on landing kills him.
    thrown.variableStatus().SetHealth(1, VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
    EXPECT_TRUE(RunUntil([&] { return thrown.GetActionName() == "Thrown"; }));
    // The wait before this one is needed: at first he is not yet "Thrown", and this condition
    // would hold at once.
    EXPECT_TRUE(RunUntil([&] { return thrown.GetActionName() != "Thrown"; }));
    EXPECT_EQ(thrown.GetActionName(), "DmgFallDown");
    EXPECT_TRUE(thrown.IsDeadCause());
}

TEST_F(FightTest, WhoIsStruckWhileHeHoldsOnGetsUp) {
    // Two hits follow each other: the attacker's at frame 10 leads to "Clench", and that action
    // strikes its own player at frame 20. The turn has to reach its end after both.
    Begin(R"({"frameRange": 10, "Hitbox": {"damageStateName": "DmgStand"}})", {},
          R"(, {"id": 23, "name": "Clench", "frameCount": 40, "keys": [{"frameRange": 20, "Hitbox": {
               "damageStateName": "DmgStand", "isHitSelf": true}}]})");
    CharacterBase& struck = battle->enemyTeam->activeChara();
    struck.variableStatus().SetHealth(1, VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
    battle->conditionManager->AttachToCharacter({.attachConditionInfo = {{Btl::Condition::Clench}}, .baseDuration = -1},
                                                0, false, struck.charaIndex, {});
    EXPECT_TRUE(RunUntil([&] { return struck.GetActionName() == "Clench"; }));
    EXPECT_TRUE(RunUntil([&] { return battle->currentFlowRole() == FlowRole::TurnEnd; }));
}

TEST_F(FightTest, ASkillThatStrengthensIsFollowedByWhatItBrings) {
    Begin();
    const std::vector<std::string> brought{"Buff"};
    // Begin has already reserved the skill, so it is the status of a reserved skill that changes
    // here, before the turn is played.
    SkillStatus& skill = battle->playerTeam->activeChara().variableStatus().chargeSkillStatus[0];
    skill.attackType = AttackParameterType::StrikeSupport;
    for (const ability_master& ability : ability_master::data()) {
        std::vector<std::string> own, other;
        ability.GetBuffDeBuffName(&own, &other);
        // Wanted is an ability that brings just "Buff" to one's own side and nothing to the other.
        // The loop does not break, so the last match stays.
        if (own == brought && other.empty())
            skill.abilityId = ability.ability_id;
    }
    std::vector<std::string> attacker;
    EXPECT_TRUE(RunUntil([&] {
        Watch(*battle->playerTeam, attacker);
        return battle->currentFlowRole() == FlowRole::TurnEnd;
    }));
    const auto user = std::ranges::find(attacker, "SkillA");
    // The search starts at "SkillA", so a "Buff" before it does not count. If "SkillA" was never
    // played, both searches give the end and the test fails.
    EXPECT_NE(std::ranges::find(user, attacker.end(), "Buff"), attacker.end());
}

TEST_F(FightTest, AShotStrikesWhenItArrivesAlsoIfItsKeyIsOver) {
    Begin(R"({"frameRange": [10, 20], "Projectile": {"movementSourceType": "VerocityCurve", "useHitbox": true,
              "damageStateName": "DmgFallDown"}})");
    const CharacterBase& target = battle->enemyTeam->activeChara();
    const OrvelEngine& attacker = *battle->playerTeam->activeChara().orvelEngine;
    EXPECT_TRUE(RunUntil([&] { return target.GetActionName() == "DmgFallDown"; }));
    EXPECT_EQ(attacker.GetActionName(), "SkillA");
    // 9 / 0.5333 is about 16.9, so the hit is due near frame 26.9. Even the lower bound of 23.9
    // lies behind the key's end at 20.
    EXPECT_NEAR(attacker.CurrentFrame(), 10 + 9 / 0.5333f, 3) << "it flies nine of ten steps";
}

TEST_F(FightTest, TheLastBlowWaitsForAllThatFlies) {
    const std::string shot = R"({"frameRange": [10, 50], "Projectile": {"movementSourceType": "VerocityCurve",
                                 "useHitbox": true, "damageStateName": "DmgStand"}}, )";
    // Both variants begin after the shot, at 11 or 12, and only they name "DmgFallDown". It is
    // still expected near frame 26.9, when the first shot arrives, and not at 12.
    for (const char* const last :
         {R"({"frameRange": [11, 50], "Projectile": {"movementSourceType": "VerocityCurve", "beamPrefab": "a fast one",
             "useHitbox": true, "damageStateName": "DmgFallDown"}})",
          R"({"frameRange": 12, "Hitbox": {"damageStateName": "DmgFallDown"}})"}) {
        Begin(shot + last);
        const CharacterBase& target = battle->enemyTeam->activeChara();
        EXPECT_TRUE(RunUntil([&] { return target.GetActionName() == "DmgFallDown"; }));
        EXPECT_NEAR(battle->playerTeam->activeChara().orvelEngine->CurrentFrame(), 10 + 9 / 0.5333f, 3) << last;
    }
}

TEST_F(FightTest, AShotStaysUntilItsLastHit) {
    Begin(R"({"frameRange": [10, 50], "Projectile": {"movementSourceType": "VerocityCurve", "useHitbox": true,
              "damageStateName": "DmgFallDown", "hitCount": 3, "hitDeltaTime": 0.2}})");
    const CharacterBase& target = battle->enemyTeam->activeChara();
    const HitboxManager& hits = *HitboxManager::Instance();
    EXPECT_TRUE(RunUntil([&] { return !hits.Shots().empty(); }));
    const Ref<Projectile> shot = hits.Shots().front();
    // Stops at whichever comes first. The two checks below hold together only if the fall and the
    // end of the shot come in the same frame: a shot gone too early leaves another action, and a
    // fall too early leaves the shot.
    EXPECT_TRUE(RunUntil([&] { return !shot || target.GetActionName() == "DmgFallDown"; }));
    EXPECT_EQ(target.GetActionName(), "DmgFallDown");
    EXPECT_FALSE(shot);
}

TEST_F(FightTest, AShotThatOnlyShowsFliesUntilItsKeyIsOver) {
    Begin(R"({"frameRange": [10, 30], "Projectile": {"movementSourceType": "VerocityCurve"}},
             {"frameRange": 50, "Hitbox": {"damageStateName": "DmgStand"}})");
    const OrvelEngine& attacker = *battle->playerTeam->activeChara().orvelEngine;
    const HitboxManager& hits = *HitboxManager::Instance();
    EXPECT_TRUE(RunUntil([&] { return !hits.Shots().empty(); }));
    // Without "useHitbox" the shot is listed among the shots but does not count as a hit under
    // way.
    EXPECT_FALSE(hits.IsHitInProgress());
    EXPECT_TRUE(RunUntil([&] { return hits.Shots().empty(); }));
    // The tolerance of 2 rules out frame 26.9, where a shot that strikes would arrive, so it is
    // the key's end at 30 that removes this one.
    EXPECT_NEAR(attacker.CurrentFrame(), 30, 2);
}

/// Both strike at once, as no command makes them do.
class DuelTest : public FightTest {
protected:
    // The reservation made by Begin is cancelled, so that the skill comes from PlayAction on both
    // sides. The hit result is set before the action starts.
    void Strike(HitResult result, const std::string& skill) {
        Begin(skill);
        player = &battle->playerTeam->activeChara();
        enemy = &battle->enemyTeam->activeChara();
        battle->playerTeam->command->CancelReservation();
        for (const Ref<CharacterBase>& fighter : {player, enemy}) {
            fighter->hitResult = result;
            fighter->PlayAction("SkillA", 0, true);
        }
    }
    Ref<CharacterBase> player, enemy;
};

TEST_F(DuelTest, ShotsMeetInTheAir) {
    Strike(HitResult::Clash, R"({"frameRange": [10, 50], "Projectile": {"movementSourceType": "VerocityCurve",
                                "useHitbox": true, "damageStateName": "DmgFallDown"}})");
    const HitboxManager& hits = *HitboxManager::Instance();
    // Both shots have to be seen first, because the list is also empty before frame 10 and the
    // next wait would end at once.
    EXPECT_TRUE(RunUntil([&] { return hits.Shots().size() == 2; }));
    EXPECT_TRUE(RunUntil([&] { return hits.Shots().empty(); }));
    // 4 / 0.5333 is 7.5, so they meet near frame 17.5, well before the 26.9 at which a shot
    // reaches its target.
    EXPECT_NEAR(player->orvelEngine->CurrentFrame(), 10 + 4 / 0.5333f, 3) << "halfway";
    EXPECT_TRUE(player->isProcessedLastHit && enemy->isProcessedLastHit);
}

TEST_F(DuelTest, TwoWhoStrikeEachOtherWaitForTheirLastBlows) {
    // Both fighters play the same two keys, but each key is meant for one side only: the player's
    // blow falls at 10 and the enemy's at 40.
    const std::string skill =
        R"({"frameRange": 10, "operatableSide": "PlayerOnly", "Hitbox": {"damageStateName": "DmgStand"}},
           {"frameRange": 40, "operatableSide": "OpponentOnly", "Hitbox": {"damageStateName": "DmgStand"}})";
    for (const bool isArmored : {false, true}) {
        Strike(HitResult::Hit, skill);
        battle->playerTeam->status->currentConditionFlag = isArmored ? ConditionFlag::Armor : 0;
        float struckAt = 0;
        EXPECT_TRUE(RunUntil([&] {
            // Overwritten until the flag is set, so it keeps the last frame before that. Without
            // armour the player's last hit is done only near 40, with the enemy's blow; with
            // armour it is done at 10, with his own.
            if (!player->isProcessedLastHit)
                struckAt = player->orvelEngine->CurrentFrame();
            return player->isProcessedLastHit;
        }));
        EXPECT_NEAR(struckAt, isArmored ? 10 : 40, 2);
    }
}

TEST_F(FightTest, WhoseOwnDataIsDamagedFightsLikeAllOthers) {
    // The first is no complete JSON, the second is well formed but of another class. Each is
    // reported once for each side, though both sides use the same character, and the fight still
    // comes to a blow.
    for (const char* const damaged : {"{", R"({"class": "OrvelCurve"})"}) {
        Begin("", damaged);
        EXPECT_EQ(engine->Log().size(), 2U) << "once for each side";
        EXPECT_TRUE(RunUntil([&] { return battle->enemyTeam->activeChara().GetActionName() == "DmgStand"; }));
    }
}

TEST_F(FightTest, ABlowIsHeardWhereItLands) {
    // Cue numbers count within their sheet: SWING and HIT belong to "se_sword", STRUCK and DODGED
    // to the common sheet, so the two ones do not clash.
    constexpr int SWING = 1, HIT = 2, STRUCK = 1, DODGED = 6;
    for (const bool isDodged : {false, true}) {
        Begin();
        battle->playerTeam->activeChara().GetGameObject().Get<CharacterSoundPlayer>()->SetCueSheet(
            CharacterSoundPlayer::CueSheetType::UniqueSound, "se_sword");
        Sound& sound = engine->GetApplication().GetSound();
        // The sheets are added after Begin, since the sound belongs to the engine that Begin has
        // just made.
        sound.AddCueSheet("se_sword", "se_sword.acb", "");
        sound.AddCueSheet(BattleCueSheetManager::commonCueSheetName, "se_battle_cmn.acb", "");
        std::map<std::string, std::set<int>> heard;
        EXPECT_TRUE(RunUntil([&] {
            // Set again before each frame, so that the flag still stands when the blow falls,
            // whatever the turn has written to it before.
            if (isDodged)
                battle->enemyTeam->status->currentConditionFlag = ConditionFlag::Dodge;
            for (const SoundingCue& cue : sound.Sounding())
                heard[cue.cueSheetName].insert(cue.cueId);
            return battle->currentFlowRole() == FlowRole::TurnEnd;
        }));
        EXPECT_EQ(heard["se_sword"], isDodged ? std::set{SWING} : (std::set{SWING, HIT}));
        // The sword's cues are compared exactly, but the common sheet is only searched for one
        // cue, so other sounds from it do no harm.
        EXPECT_TRUE(heard[BattleCueSheetManager::commonCueSheetName].contains(isDodged ? DODGED : STRUCK));
    }
}

TEST_F(FightTest, ActionsAreHeard) {
    Begin();
    Sound& sound = engine->GetApplication().GetSound();
    sound.AddCueSheet(BattleCueSheetManager::commonCueSheetName, "se_battle_cmn.acb", "");
    const auto* const player = battle->playerTeam->activeChara().GetGameObject().Get<CharacterSoundPlayer>();
    // Asks the player's own sound player and not the whole sound, so a cue from the enemy's does
    // not fulfil it.
    EXPECT_TRUE(RunUntil([&] { return player->IsPlaying(BattleCueSheetManager::commonCueSheetName); }));
    EXPECT_TRUE(engine->Log().empty());
}

}
