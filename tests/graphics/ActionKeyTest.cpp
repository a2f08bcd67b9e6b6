#include "GameTypes.hpp"
#include "battle/BattleManager.hpp"
#include "battle/field/DistanceManager.hpp"
#include "battle/field/HitboxManager.hpp"
#include "battle/field/TargetPoint.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/master/CommonGroup.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/filters/Filters.hpp"
#include "engine/loading/Template.hpp"
#include "engine/text/AddPart.hpp"
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "graphics/character/CharacterCircleShadow.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/BattlePicture.hpp"
#include "graphics/stage/GeneralStage.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

namespace {

/// A battle that can be seen, and waits for the commands of both sides. The player's character can play one action,
/// "Probe", of 60 frames.
class ActionKeyTest : public testing::Test {
protected:
    /// Keys, and the commands that they give: their classes with what these are told.
    void Begin(const std::string& keys, const std::vector<std::string>& commands) {
        battle = {};
        engine.reset();
        Content content = GameContent(CONTENT_FOLDER);
        for (std::size_t i = 0; i < commands.size(); i++)
            content.Add("data/command" + std::to_string(i) + ".json", "{\"class\": " + commands[i] + "}");
        content.Add("data/probe.json", R"({"class": "DocumentHolder", "actions": [
            {"id": 9999, "name": "Probe", "frameCount": 60, "keys": [)" +
                                           keys + "]}]}");
        for (const auto& [path, text] : files)
            if (text.empty())
                content.Hide({path});
            else
                content.Add(path, text);
        content.Add("templates/BattleCharacterWrapper.json", R"({"component": "CharacterBase", "add": {
            "OrvelEngine": {"orvelDocuments": ["action/common", "probe"]}, "TargetPoint": {}}})");
        engine = std::make_unique<TestEngine>(GameTypes(), std::move(content));
        UseCharacterModels(engine->GetApplication());
        AddDataBase(*engine);
        GameObject& scene = engine->AddObject("scene");
        battle = &Instantiate(Template<BattleManager>{"Battle"}, scene);
        battle->SetBattleSetting({.playerTeam = {.battleCharacters = {CharacterMasterProxy(1, -1, {}, true)}},
                                  .enemyTeam = {.battleCharacters = {CharacterMasterProxy(2, -1, {}, true)}},
                                  .stage = {.id = stage_master::data().begin()->battle_stage_id},
                                  .spec = {.mode = BattleSetting::Mode::Test, .timeLimit = -1}});
        const RoutineHandle building = battle->StartCoroutine(battle->Initialize());
        ASSERT_TRUE(engine->RunUntil([&] { return !building->KeepWaiting(); }));
        picture = &Instantiate(Template<BattlePicture>{"BattlePicture"}, scene);
        battle->StartBattleFlow();
        ASSERT_TRUE(engine->RunUntil([&] { return battle->currentFlowRole() == FlowRole::CommandPhase; }));
        engine->Run(2);
    }

    /// The player's character begins to strike.
    void Attack() {
        battle->playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 1);
        ASSERT_TRUE(battle->playerTeam->command->ReserveCommand_ChargeSkill(CosmoType::A));
        battle->enemyTeam->command->ReserveCommand_Through(CommandThroughCause::Skip);
        ASSERT_TRUE(engine->RunUntil([&] { return battle->playerTeam->activeChara().GetActionName() == "SkillA"; }));
    }

    static std::vector<Vector3> PlacesOf(const std::string& effect, const Component& parent) {
        std::vector<Vector3> places;
        for (const auto& child : parent.GetGameObject().Children())
            if (child->Active() && child->Name().find(effect) != std::string::npos)
                places.push_back(child->GetTransform().Position());
        return places;
    }
    std::vector<Vector3> PlacesOf(const std::string& effect) const {
        return PlacesOf(effect, *picture->particleGenerator);
    }
    bool IsSeen(const std::string& effect) const { return !PlacesOf(effect).empty(); }

    /// The parts of a character's model, such as "body face hair weapon".
    static std::string PartsOf(const CharacterBase& character) {
        std::set<std::string> parts;
        for (const MeshRenderer* const part : character.GetGameObject().GetInChildren<MeshRenderer>())
            if (part->Enabled() && part->mesh.starts_with("chr_"))
                parts.insert(part->mesh.substr(part->mesh.find('/') + 1));
        std::string text;
        for (const std::string& part : parts)
            AddPart(text, ", ", part);
        return text;
    }

    static std::string FaceOf(const CharacterBase& character) {
        for (const MeshRenderer* const part : character.GetGameObject().Get<CharacterModelManager>()->ActiveRenderers())
            if (const std::size_t at = part->mesh.find("/face"); at != std::string::npos)
                return part->mesh.substr(at + 1);
        return "";
    }

    /// What the action does just now.
    std::string Seen() {
        CharacterBase &player = battle->playerTeam->activeChara(), &enemy = battle->enemyTeam->activeChara();
        const float frame = enemy.orvelEngine->CurrentFrame();
        DistanceManager::Instance()->PauseAdjustDistance(true);
        player.GetTransform().SetPosition(player.GetTransform().Position() + Vector3{0.5f, 0, 0});
        const Vector3 place = player.GetTransform().Position();
        engine->Run(1);
        std::string seen;
        if ((enemy.GetGameObject().Get<TargetPoint>()->Position() - place).Length() > 0.1f)
            seen += "lost ";
        if (enemy.orvelEngine->CurrentFrame() == frame)
            seen += "held ";
        if (!PlacesOf("air", *picture->camera).empty())
            seen += "air ";
        if (IsSeen("magic-hit"))
            seen += "burst ";
        const auto heightOf = [](const CharacterBase& character) {
            return CharacterRig::FindNode(character.GetGameObject(), CharacterNode::b_C_Pelvis)
                ->GetTransform()
                .Position()
                .y;
        };
        if (heightOf(player) < heightOf(enemy) * 0.7f)
            seen += "low ";
        for (const CharacterBase* const character : {&player, &enemy})
            for (const auto* const shadow : character->GetGameObject().GetInChildren<CharacterCircleShadow>(true))
                if (!shadow->GetGameObject().Get<MeshRenderer>()->IsActiveAndEnabled()) {
                    seen += "shadowless ";
                    break;
                }
        if (picture->stage->cloneBg()->Get<MeshRenderer>()->Materials().front()->values.at("_forHDR")[0] > 0.5f)
            seen += "lit ";
        return seen;
    }

    std::map<std::string, std::string> files; // in place of the game's own; without a text they are missing
    std::unique_ptr<TestEngine> engine;
    Ref<BattleManager> battle;
    Ref<BattlePicture> picture;
};

TEST_F(ActionKeyTest, DoWhatTheySayForAsLongAsTheyLast) {
    const std::string command = R"({"frameRange": [10, 40], "Script": {"scriptObject": "command0"}})";
    const auto holdWhenCameraLeans = [](int side) {
        return R"({"frameRange": [5, 40], "Evaluator": {"id": 3, "method": "CameraSide", "intValue": )" +
               std::to_string(side) +
               R"(}}, {"frameRange": [10, 40], "evaluationMethod": "Include", "evaluatorId": 3,
                       "Opponent": {"method": "Pause"}})";
    };
    struct Case {
        std::string keys, command, seen;
    };
    const std::vector<Case> cases{
        {command, R"("HomingCut", "cutDuration": 0.5)", "lost "},
        {command, R"("GenerateStageAirEffect")", "air "},
        {command, R"("ConsumeEnergyGauge", "value": 3)", ""},
        {command, R"("HomingCharacter", "HomingRate": 0.5)", ""},
        {command, R"("BlockTransitionPhase")", ""},
        {command, R"("HideCharacter")", "shadowless "},
        {command, R"("SwitchBackground", "fromPrefabName": "space")", "shadowless shadowless "},
        {R"({"frameRange": [10, 40], "Opponent": {"method": "Pause"}})", R"("HomingCut")", "held "},
        {R"({"frameRange": [10, 40], "Opponent": {"method": "Hide"}})", R"("HomingCut")", "shadowless "},
        {R"({"frameRange": [10, 40], "Material": {"materialType": 2, "status": [0.7, 0.6, 0.5, 1]}})", R"("HomingCut")",
         "lit "},
        {R"({"frameRange": [10, 40], "Motion": {"animationClip": "sitDown", "startFrame": 80, "endFrame": 90}})",
         R"("HomingCut")", "low "},
        {R"({"frameRange": [22, 40], "State": {"stateName": "sitDown", "startingNormalizedTime": 1.4}})",
         R"("HomingCut")", "low "},
        {R"({"frameRange": 20, "Hitbox": {"damageEffect": "effects/magic-hit"}})", R"("HomingCut")", "burst "},
        {holdWhenCameraLeans(0), R"("HomingCut")", "held "}, // it stands to the left
        {holdWhenCameraLeans(1), R"("HomingCut")", ""},
    };
    for (const auto& [keys, given, seen] : cases) {
        SCOPED_TRACE(given + keys);
        Begin(keys, {given});
        battle->playerTeam->activeChara().hitResult = HitResult::Hit;
        battle->playerTeam->activeChara().PlayAction("Probe", 0, true);
        EXPECT_EQ(Seen(), "");
        engine->Run(24);
        EXPECT_EQ(Seen(), seen);
        for (int frame = 0; frame < 20; frame++) // until the last speck has gone out
            engine->GetApplication().Step(0.5);
        EXPECT_EQ(Seen(), "");
        EXPECT_EQ(battle->playerTeam->activeChara().GetActionName(), OrvelEngine::IDLE);
        EXPECT_EQ(engine->Log(), std::vector<std::string>());
    }
}

TEST_F(ActionKeyTest, WhatASlowFramePassesOverStaysOff) {
    const std::string radial = R"("Filter": {"filterType": "Radial", "value": {"keys": [[0, 9]]})";
    Begin(R"({"frameRange": [10, 12], )" + radial + R"(}}, {"frameRange": [40, 42], )" + radial +
              R"(, "keepingFilter": true}})",
          {});
    const auto isBlurred = [&] { return picture->orvelCamera->CurrentEntry().radialParam.isEnable; };
    battle->playerTeam->activeChara().PlayAction("Probe", 0, true);
    engine->GetApplication().Step(0.5);
    EXPECT_FALSE(isBlurred());
    engine->GetApplication().Step(0.3);
    EXPECT_TRUE(isBlurred()) << "this one was to stay";
}

/// The camera cuts in the frame in which the first one ends, and has been given back when the second one does.
TEST_F(ActionKeyTest, FiltersEndWithTheirKeysWhateverTheCameraDoes) {
    Begin(R"({"frameRange": [0, 20], "Camera": {"animationClip": "challenge"}},
             {"frameRange": [20, 40], "Camera": {"animationClip": "challenge"}},
             {"frameRange": [5, 20], "Filter": {"filterType": "Radial", "value": {"keys": [[0, 9]]}}},
             {"frameRange": [30, 50], "Filter": {"filterType": "Glare"}})",
          {});
    battle->playerTeam->activeChara().PlayAction("Probe", 0, true);
    engine->Run(15);
    EXPECT_TRUE(picture->orvelCamera->CurrentEntry().radialParam.isEnable);
    engine->Run(15);
    EXPECT_FALSE(picture->orvelCamera->CurrentEntry().radialParam.isEnable);
    engine->Run(25);
    EXPECT_TRUE(picture->orvelCamera->CurrentEntry().glareParam.isEnable) << "the battle's own";
}

TEST_F(ActionKeyTest, ACameraShowsEachMomentOfItsClipAtItsPlace) {
    struct Case {
        std::string keys;
        int enteredAt, seenAt;
        std::string clip;
        float frame; // of the clip
    };
    const std::string shot = R"({"frameRange": [0, 60], "Camera": {"animationClip": "challenge", )";
    const std::vector<Case> cases{
        {shot + R"("startFrame": 30, "endFrame": 30}})", 0, 20, "challenge", 30},
        {shot + R"("startFrame": 60, "endFrame": 30}})", 0, 20, "challenge", 50},
        {shot + R"("endFrame": 60}})", 30, 40, "challenge", 40},
        {shot + R"("endFrame": 60}}, {"frameRange": [10, 20], "Camera": {"animationClip": "falls"}})", 0, 40,
         "challenge", 40},
        {shot + R"("endFrame": 60}}, {"frameRange": [10, 20], "Camera": {"animationClip": "falls"}})", 20, 40,
         "challenge", 40},
        {R"({"frameRange": [0, 21], "Camera": {"animationClip": "challenge"}},
            {"frameRange": [20, 60], "Camera": {"animationClip": "falls"}})",
         0, 40, "falls", 20},
        {shot + R"("endFrame": 60}}, {"frameRange": [5, 21], "Camera": {"animationClip": "strike"}},
                       {"frameRange": [20, 50], "Camera": {"animationClip": "falls"}})",
         0, 40, "falls", 20},
        {shot + R"("endFrame": 60}}, {"frameRange": [5, 50], "Camera": {"animationClip": "falls"}},
                       {"frameRange": [10, 20], "Camera": {"animationClip": "strike"}})",
         0, 40, "falls", 35},
        {shot + R"("isRandomAnim": true, "randomAnimSize": 1, "randomAnimIndex": 0, "randomAnimCandidate0": "falls"}})",
         0, 20, "falls", 20},
    };
    for (const auto& [keys, enteredAt, seenAt, clip, frame] : cases)
        for (const bool isAttack : {false, true}) { // which keeps the camera until its last blow
            SCOPED_TRACE(keys + (isAttack ? " in an attack" : ""));
            Begin(keys, {});
            CharacterBase& player = battle->playerTeam->activeChara();
            if (isAttack)
                Attack();
            player.PlayAction("Probe", enteredAt, true);
            engine->Run(seenAt - enteredAt);
            ASSERT_TRUE(picture->orvelCamera->isMotionCameraEnabled());
            const auto* const clips = picture->orvelCamera->simulator->GetGameObject().Get<Animator>();
            EXPECT_EQ(clips->CurrentState(), clip);
            EXPECT_NEAR(clips->NormalizedTime() * (clip == "falls" ? 102 : 72), frame, 2);
        }
}

TEST_F(ActionKeyTest, EachEffectLastsAsLongAsItsOwnKey) {
    Begin(R"({"frameRange": [10, 12], "Effect": {"prefab": "effects/bolt"}},
             {"frameRange": [10, 59], "Effect": {"prefab": "effects/bolt"}})",
          {});
    battle->playerTeam->activeChara().PlayAction("Probe", 0, true);
    engine->Run(11);
    EXPECT_EQ(PlacesOf("bolt").size(), 2U);
    engine->Run(41);
    EXPECT_EQ(PlacesOf("bolt").size(), 1U);
}

TEST_F(ActionKeyTest, WhatHangsOnANodeTurnsOnlyAsItsKeySays) {
    const auto hang = [](const std::string& effect, const std::string& turn) {
        return R"({"frameRange": [0, 60], "Effect": {"positionParentNode": "b_C_Chest", "prefab": "effects/)" + effect +
               "\"" + turn + "}},";
    };
    Begin(hang("gather", "") + hang("dust", R"(, "worldRotation": true)") +
              hang("staff-glow", R"(, "rotationParentNode": "b_C_Chest")") +
              R"({"frameRange": [0, 60], "State": {"stateName": "weak"}})",
          {});
    CharacterBase& player = battle->playerTeam->activeChara();
    player.GetTransform().localRotation = Quaternion::Euler({0, 30, 0});
    player.PlayAction("Probe", 0, true);
    engine->Run(30);
    const GameObject& chest = *CharacterRig::FindNode(player.GetGameObject(), CharacterNode::b_C_Chest);
    const auto wayOf = [](const Transform& transform) { return transform.Rotation().Rotate({1, 2, 3}); };
    const Vector3 own = wayOf(player.GetTransform()), bent = wayOf(chest.GetTransform());
    EXPECT_GT((bent - own).Length(), 0.3f);
    std::map<std::string, Vector3> expected{{"gather", own}, {"dust", {1, 2, 3}}, {"staff-glow", bent}};
    for (const auto& child : chest.Children())
        if (const auto effect = expected.extract(child->Name().substr(0, child->Name().find('('))))
            EXPECT_LT((wayOf(child->GetTransform()) - effect.mapped()).Length(), 0.05f) << effect.key();
    EXPECT_TRUE(expected.empty()) << expected.begin()->first << " isn't there";
}

/// Whoever writes a key can move what flies from a blow, and cut it short.
TEST_F(ActionKeyTest, SparksOfABlowFlyWhereTheirKeySaysAndEndWithIt) {
    const std::string hit = R"({"frameRange": [10, 14], "Effect": {"prefab": "effects/strong-hit",
                                "launcherNode": "b_C_Chest", "stopImmediately": true)";
    Begin(hit + "}}, " + hit + R"(, "offsetPosition": {"x": 0, "y": 2, "z": 0}}}, )" + hit +
              R"(, "startingFrame": 60}})",
          {});
    battle->playerTeam->activeChara().PlayAction("Probe", 0, true);
    const auto sparks = [this] { return PlacesOf("strong-hit"); };
    while (sparks().empty() && battle->playerTeam->activeChara().isActionInProgress())
        engine->Run(1);
    const std::vector<Vector3> places = sparks();
    ASSERT_EQ(places.size(), 2U) << "the last one begins where all has gone out";
    EXPECT_NEAR((places[0] - places[1]).Length(), 2, 0.1);
    engine->Run(6);
    EXPECT_EQ(sparks().size(), 0U);
}

TEST_F(ActionKeyTest, WhoeverIsHelpedShowsWhatTheSkillDoes) {
    Begin("", {});
    const auto abilityOf = [](const std::string& function) {
        for (const ability_master& ability : ability_master::data())
            if (const auto effect = ability_effect_master::GetData(ability.ability_effect1_id);
                effect && effect->function_asset_name == function)
                return ability.ability_id;
        return -1;
    };
    CharacterBase& player = battle->playerTeam->activeChara();
    player.variableStatus().chargeSkillStatus[1].abilityId = abilityOf("fn_heal");
    player.variableStatus().chargeSkillStatus[2].abilityId = abilityOf("fn_defence_up");
    for (const auto& [skill, effect] :
         {std::pair(ConditionFlag::ChargeSkillC, "guards"), {ConditionFlag::ChargeSkillB, "heals"}}) {
        player.teamManager->status->currentConditionFlag = ConditionFlag(skill);
        player.PlayAction("Buff", 0, true);
        engine->Run(5);
        EXPECT_TRUE(IsSeen(effect));
        EXPECT_TRUE(engine->RunUntil([&] { return !player.isActionInProgress(); }));
        engine->Run(5);
    }
}

TEST_F(ActionKeyTest, MagicHasTheColourOfItsElement) {
    Begin("", {});
    const auto tintOf = [](const TeamManager& team) {
        GameObject* const bolt =
            team.activeChara().GetGameObject().Get<ActionPicture>()->Generate({.model = "effects/bolt"});
        return bolt->Get<MeshRenderer>()->OwnMaterials().front()->values.at("_Tint");
    };
    const auto sun = tintOf(*battle->playerTeam), wind = tintOf(*battle->enemyTeam);
    EXPECT_GT(sun[0], sun[1]) << "though her eyes are green";
    EXPECT_GT(wind[1], wind[0]);
}

TEST_F(ActionKeyTest, AShotThatStrikesNobodyIsSeen) {
    Begin(
        R"({"frameRange": [10, 30], "Projectile": {"movementSourceType": "VerocityCurve", "prefab": "effects/bolt"}})",
        {});
    battle->playerTeam->activeChara().PlayAction("Probe", 0, true);
    engine->Run(20);
    EXPECT_TRUE(IsSeen("bolt"));
    engine->Run(90); // until the last speck has gone out
    EXPECT_FALSE(IsSeen("bolt"));
}

TEST_F(ActionKeyTest, AShotBurstsOnlyOnWhomItStrikes) {
    for (const bool isDodged : {false, true}) {
        Begin(R"({"frameRange": [10, 50], "Projectile": {"movementSourceType": "VerocityCurve", "useHitbox": true,
                  "explosionPrefab": "effects/magic-hit"}})",
              {});
        if (isDodged)
            battle->enemyTeam->status->currentConditionFlag.Add(ConditionFlag::Dodge);
        CharacterBase& shooter = battle->playerTeam->activeChara();
        shooter.hitResult = HitResult::Hit;
        shooter.PlayAction("Probe", 0, true);
        bool isSeen = false;
        for (int frame = 0; frame < 50; frame++) {
            engine->Run(1);
            isSeen |= IsSeen("magic-hit");
        }
        EXPECT_EQ(isSeen, !isDodged);
    }
}

TEST_F(ActionKeyTest, AShotStaysWithWhomItStrikesUntilItsLastHit) {
    Begin(R"({"frameRange": [5, 59], "Projectile": {"movementSourceType": "VerocityCurve", "prefab": "effects/bolt",
              "useHitbox": true, "damageStateName": "DmgStand", "hitCount": 3, "hitDeltaTime": 0.2}})",
          {});
    CharacterBase &shooter = battle->playerTeam->activeChara(), &struck = battle->enemyTeam->activeChara();
    for (const double seconds : {1 / 60.0, 1 / 8.0}) { // of a frame: a slow one carries it past
        shooter.hitResult = HitResult::Hit;
        shooter.PlayAction("Probe", 0, true);
        ASSERT_TRUE(engine->RunUntil([&] { return !HitboxManager::Instance()->Shots().empty(); }));
        while (!HitboxManager::Instance()->Shots().empty())
            engine->GetApplication().Step(seconds);
        const std::vector<Vector3> places = PlacesOf("bolt");
        ASSERT_EQ(places.size(), 1U);
        const Vector3 chest =
            CharacterRig::FindNode(struck.GetGameObject(), CharacterNode::b_C_Chest)->GetTransform().Position();
        EXPECT_LT((places[0] - chest).Length(), 0.1f) << seconds;
        ASSERT_TRUE(engine->RunUntil([&] { return struck.GetActionName() == "DmgStand"; }));
        ASSERT_TRUE(engine->RunUntil([&] { return !IsSeen("bolt") && !struck.isActionInProgress(); }));
    }
}

TEST_F(ActionKeyTest, PlainBlowsLeaveTheMarkOfTheWeaponAndHammersThrowBack) {
    struct Case {
        const char* action;
        bool isPlayer; // who has a sword; the other one has a hammer
        const char* expected;
    };
    for (const auto& [action, isPlayer, expected] :
         {Case{"SkillA", true, "sword "}, {"SkillA", false, "hammer back "}, {"SSASkillA", false, ""}}) {
        Begin("", {});
        CharacterBase &player = battle->playerTeam->activeChara(), &enemy = battle->enemyTeam->activeChara();
        CharacterBase &striker = isPlayer ? player : enemy, &other = isPlayer ? enemy : player;
        striker.hitResult = HitResult::Hit;
        striker.PlayAction(action, 0, true);
        bool sword = false, hammer = false, back = false, isStruck = false;
        while (striker.isActionInProgress()) {
            engine->Run(1);
            sword |= IsSeen("sword-blow");
            hammer |= IsSeen("hammer-blow");
            back |= other.GetGameObject().Get<Animator>()->CurrentState() == "driven back";
            isStruck |= other.GetActionName().starts_with("Dmg");
        }
        EXPECT_TRUE(isStruck) << action;
        EXPECT_EQ(std::string(sword ? "sword " : "") + (hammer ? "hammer " : "") + (back ? "back " : ""), expected);
    }
}

TEST_F(ActionKeyTest, OneHoldsTheOtherByTheNodesOfTheirBodies) {
    Begin(R"({"frameRange": [10, 40], "Lock": {"forOpponent": true, "baseNodeId": "g_R_Weapon",
                                               "targetNodeId": "b_C_Chest"}})",
          {});
    const auto place = [](CharacterBase& fighter, int node) {
        return CharacterRig::FindNode(fighter.GetGameObject(), node)->GetTransform().Position();
    };
    CharacterBase &player = battle->playerTeam->activeChara(), &enemy = battle->enemyTeam->activeChara();
    const auto distance = [&] {
        return (place(enemy, CharacterNode::b_C_Chest) - place(player, CharacterNode::g_R_Weapon)).Length();
    };
    EXPECT_GT(distance(), 5);
    player.PlayAction("Probe", 0, true);
    engine->Run(30);
    EXPECT_LT(distance(), 0.3f);
}

TEST_F(ActionKeyTest, WhoIsLiftedFallsWhenHeIsLetGo) {
    for (const bool isDodged : {false, true}) {
        Begin(R"({"frameRange": [5, 40], "Script": {"scriptObject": "command0"}})",
              {R"("LiftOpponent", "motion": "swept up")"});
        if (isDodged)
            battle->enemyTeam->status->currentConditionFlag.Add(ConditionFlag::Dodge);
        CharacterBase &player = battle->playerTeam->activeChara(), &enemy = battle->enemyTeam->activeChara();
        const auto height = [&] {
            return CharacterRig::FindNode(enemy.GetGameObject(), CharacterNode::b_C_Pelvis)
                ->GetTransform()
                .Position()
                .y;
        };
        const float standing = height();
        player.hitResult = HitResult::Hit;
        player.PlayAction("Probe", 0, true);
        engine->Run(38);
        EXPECT_EQ(height() > standing + 0.5f, !isDodged);
        engine->Run(30);
        EXPECT_NEAR(height(), standing, 0.1f);
    }
}

TEST_F(ActionKeyTest, WhoComesBackDoesNotSlideInFromWhereHeLeft) {
    Begin(R"({"frameRange": [0, 59], "State": {"stateName": "rush"}})", {});
    CharacterBase& player = battle->playerTeam->activeChara();
    const auto reach = [&] {
        engine->Run(1);
        const GameObject& hand = *CharacterRig::FindNode(player.GetGameObject(), CharacterNode::b_R_Hand);
        return (hand.GetTransform().Position() - player.GetTransform().Position()).Length();
    };
    player.PlayAction("Probe", 0, true);
    engine->Run(25);
    EXPECT_GT(reach(), 4);
    player.GetGameObject().SetActive(false);
    engine->Run(2);
    player.GetGameObject().SetActive(true);
    EXPECT_LT(reach(), 2);
}

TEST_F(ActionKeyTest, WhoHasFallenDoesNotRiseAgain) {
    Begin("", {});
    CharacterBase& enemy = battle->enemyTeam->activeChara();
    const auto& model = *enemy.GetGameObject().Get<CharacterModelManager>();
    battle->enemyTeam->Fall(0, DeathCause::NormalDamage);
    enemy.PlayAction("DownDemo", 0, true);
    engine->Run(30);
    EXPECT_TRUE(model.isVisible());
    EXPECT_TRUE(engine->RunUntil([&] { return !enemy.isActionInProgress(); }));
    EXPECT_FALSE(model.isVisible());
}

/// But no longer than the calm view: before another camera its leaves would hide all.
TEST_F(ActionKeyTest, WhoeverIsHealedIsSeenSo) {
    Begin(R"({"frameRange": [0, 59], "Camera": {"animationClip": "strike"}})", {});
    VariableCharacterStatus& status = battle->playerTeam->activeChara().variableStatus();
    for (const auto& [health, isHealed] : {std::pair(30, false), {40, true}}) {
        status.SetHealth(health, VariableCharacterStatus::HealthUpdateReason::Healed);
        engine->Run(2);
        EXPECT_EQ(IsSeen("healed"), isHealed) << health;
    }
    battle->playerTeam->activeChara().PlayAction("Probe", 0, true);
    engine->Run(4);
    EXPECT_FALSE(IsSeen("healed"));
}

/// Whatever comes after a blow, nobody keeps the face that it has given him.
TEST_F(ActionKeyTest, PainIsSeenAsLongAsItLasts) {
    Begin("", {});
    CharacterBase& enemy = battle->enemyTeam->activeChara();
    auto& shown = *enemy.GetGameObject().Get<ActionPicture>();
    const auto face = [&] { return FaceOf(enemy); };
    EXPECT_EQ(face(), "face");
    shown.Flinch();
    engine->RunSeconds(0.5);
    EXPECT_EQ(face(), "face hurt");
    engine->RunSeconds(0.5);
    EXPECT_EQ(face(), "face");
    for (const auto& [action, during] : {std::pair("Dodge", "face"), {"DmgStand", "face hurt"}}) {
        shown.Flinch();
        enemy.PlayAction(action, 0, true);
        engine->Run(5);
        EXPECT_EQ(face(), during) << action;
        EXPECT_TRUE(engine->RunUntil([&] { return !enemy.isActionInProgress(); }));
        EXPECT_EQ(face(), "face") << action;
    }
}

TEST_F(ActionKeyTest, WhoeverIsAboutToBeStruckIsAlarmed) {
    Begin("", {});
    CharacterBase &player = battle->playerTeam->activeChara(), &enemy = battle->enemyTeam->activeChara();
    player.hitResult = HitResult::Hit;
    player.PlayAction("SkillA", 0, true);
    std::vector<std::string> faces{FaceOf(enemy)};
    while (player.isActionInProgress() && !enemy.GetActionName().starts_with("Dmg")) {
        engine->Run(1);
        if (FaceOf(enemy) != faces.back())
            faces.push_back(FaceOf(enemy));
    }
    ASSERT_GE(faces.size(), 2U);
    EXPECT_EQ(faces[0], "face");
    EXPECT_EQ(faces[1], "face alarmed");
}

TEST_F(ActionKeyTest, AFaceThatAnotherOneCoversComesBack) {
    Begin(R"({"frameRange": [0, 60], "Script": {"scriptObject": "faces/determined"}},
             {"frameRange": [20, 40], "Script": {"scriptObject": "faces/shouting"}})",
          {});
    CharacterBase& player = battle->playerTeam->activeChara();
    auto& shown = *player.GetGameObject().Get<ActionPicture>();
    player.PlayAction("Probe", 0, true);
    for (const auto& [frames, expected] :
         {std::pair(10, "face determined"), {20, "face shouting"}, {20, "face determined"}, {20, "face"}}) {
        shown.SetVisible(false); // it changes also while nobody sees it
        engine->Run(frames);
        shown.SetVisible(true);
        EXPECT_EQ(FaceOf(player), expected) << player.orvelEngine->CurrentFrame();
    }
}

TEST_F(ActionKeyTest, PartsComeAndGoWithTheirOwnKeys) {
    constexpr const char* LOOK = "models/chr_0001_aki/";
    files = {
        {"data/Character/Data/ModelOrder/chr_0001_aki.json", R"({"class": "ModelOrderData", "formModelOrder": [{
            "bodyModelList": "models/chr_0001_aki/body", "faceModelList": "models/chr_0001_aki/face",
            "hairModelList": "models/chr_0001_aki/hair", "accesory1ModelList": "models/chr_0001_aki/glasses"}]})"},
        {std::string("data/") + LOOK + "face.json", R"({"class": "ModelListData", "attachNode": 15,
            "Tag": 2, "models": ["models/chr_0001_aki/face", "models/chr_0001_aki/second"]})"},
        {std::string("templates/") + LOOK + "second.json",
         R"({"component": "MeshRenderer", "mesh": "chr_0001_aki/face shouting", "materials": ["toon-face"]})"},
        {std::string("data/") + LOOK + "glasses.json",
         R"({"class": "ModelListData", "models": ["models/chr_0001_aki/glasses"]})"},
        {std::string("templates/") + LOOK + "body.json", R"({"component": "MeshRenderer", "mesh": "chr_0001_aki/body",
            "materials": ["cloth"], "add": {"CharacterRig": {"character": "chr_0001_aki"}},
            "objects": {"glasses": {"add": {"MeshRenderer": {"mesh": "chr_0001_aki/glasses"}}}}})"}};
    Begin(R"({"frameRange": [0, 56], "Script": {"scriptObject": "command0"}},
             {"frameRange": [4, 10], "Script": {"scriptObject": "faces/sad"}},
             {"frameRange": [12, 16], "Script": {"scriptObject": "command4"}},
             {"frameRange": [14, 20], "Script": {"scriptObject": "command1"}},
             {"frameRange": [24, 30], "Script": {"scriptObject": "command2"}},
             {"frameRange": [34, 40], "Script": {"scriptObject": "command3"}})",
          {R"("HideWeapon")", R"("HideCharacter")", R"("SwitchSecondaryModelByIndex", "group": "Face", "index": 1)",
           R"("SwitchAccesoryModelByIndex", "group": "Accesory1")", R"("HideSecondaryModelByTag", "tag": "Type_2")"});
    CharacterBase& player = battle->playerTeam->activeChara();
    EXPECT_EQ(PartsOf(player), "body, face, hair, weapon");
    player.PlayAction("Probe", 0, true);
    for (const auto& [frame, expected] : {std::pair(2, "body, face, hair"),
                                          {7, "body, face sad, hair"},
                                          {17, ""},
                                          {22, "body, face, hair"},
                                          {27, "body, face shouting, hair"},
                                          {37, "body, face, glasses, hair"},
                                          {50, "body, face, hair"},
                                          {58, "body, face, hair, weapon"}}) {
        while (player.orvelEngine->CurrentFrame() < float(frame))
            engine->Run(1);
        EXPECT_EQ(PartsOf(player), expected) << frame;
    }
}

TEST_F(ActionKeyTest, AnotherFormTakesAllAlong) {
    files = {{"data/Character/Data/ModelOrder/chr_0001_aki.json", R"({
        "class": "ModelOrderData", "animatorController": "sword", "formModelOrder": [
            {"bodyModelList": "models/chr_0001_aki/body", "faceModelList": "models/chr_0001_aki/face"},
            {"bodyModelList": "models/chr_0002_bran/body", "faceModelList": "models/chr_0002_bran/face"}]})"}};
    Begin(R"({"frameRange": 2, "Script": {"scriptObject": "command0"}},
             {"frameRange": [4, 60], "State": {"stateName": "smash"}})",
          {R"("SwitchModelForm", "formIndex": 1)"});
    CharacterBase& player = battle->playerTeam->activeChara();
    GameObject& object = player.GetGameObject();
    const auto node = [&](int id) -> GameObject& { return *CharacterRig::FindNode(object, id); };
    const Vector3 before = node(CharacterNode::b_C_Pelvis).GetTransform().Position();
    player.PlayAction("Probe", 0, true);
    engine->Run(30);
    const Vector3 body = node(CharacterNode::b_C_Pelvis).GetTransform().Position();
    EXPECT_GT((body - before).Length(), 4) << "he strikes from near";
    const Vector3 shadow = object.GetInChildren<CharacterCircleShadow>().front()->GetTransform().Position();
    EXPECT_NEAR(shadow.x, body.x, 0.01f);
    EXPECT_NEAR(shadow.z, body.z, 0.01f);
    EXPECT_TRUE(node(CharacterNode::g_R_Weapon).Find("trail"));
}

/// It is fought on, and the others are seen.
TEST_F(ActionKeyTest, WhatCannotBeReadIsAllThatIsMissing) {
    files = {{"data/Character/Data/Battle/chr_0001_aki.json", R"({"class": "BattleCharacterData"})"},
             {"materials/magic.json", ""},
             {"materials/shadow.json", ""}};
    Begin(R"({"frameRange": 5, "Effect": {"prefab": "effects/bolt"}},
             {"frameRange": 10, "Hitbox": {"damageStateName": "DmgStand", "damageEffect": "effects/hit"}})",
          {});
    CharacterBase &player = battle->playerTeam->activeChara(), &enemy = battle->enemyTeam->activeChara();
    player.hitResult = HitResult::Hit;
    player.PlayAction("Probe", 0, true);
    engine->Run(14);
    EXPECT_EQ(enemy.GetActionName(), "DmgStand");
    EXPECT_EQ(PartsOf(player), "");
    EXPECT_EQ(PartsOf(enemy), "body, face hurt, hair, weapon");
    EXPECT_TRUE(IsSeen("hit"));
    for (const std::string& line : engine->Log())
        EXPECT_TRUE(line.starts_with("material ")) << line;
}

/// Who has all cosmos of a kind glows while the players choose, and no longer.
TEST_F(ActionKeyTest, AFullSideGlowsWhileThePlayersChoose) {
    Begin("", {});
    const auto glows = [&] { return picture->orvelCamera->CurrentEntry().auraParam.isEnable; };
    EXPECT_FALSE(glows());
    const auto playTurn = [&] {
        for (const Ref<TeamManager>& team : {battle->playerTeam, battle->enemyTeam})
            team->command->ReserveCommand_Through(CommandThroughCause::Skip);
        EXPECT_TRUE(engine->RunUntil([&] { return battle->currentFlowRole() == FlowRole::TurnEnd; }));
        EXPECT_FALSE(glows());
        battle->playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::B, VariableTeamStatus::cosmoMax);
        EXPECT_TRUE(engine->RunUntil([&] { return battle->currentFlowRole() == FlowRole::CommandPhase; }));
        engine->Run(2);
    };
    playTurn();
    EXPECT_TRUE(glows());
    playTurn();
}

TEST_F(ActionKeyTest, InAFastBattleAStrikeIsSeenFromOnePlace) {
    Begin(R"({"frameRange": [0, 59], "Camera": {"animationClip": "strike"}})", {});
    const auto way = [&](float pace) {
        battle->fastForwardTimeMultiplier = pace;
        battle->playerTeam->activeChara().PlayAction("Probe", 0, true);
        engine->Run(2);
        const Vector3 before = picture->camera->GetTransform().Position();
        engine->Run(5);
        return (picture->camera->GetTransform().Position() - before).Length();
    };
    EXPECT_GT(way(1), 1);
    EXPECT_LT(way(3), 0.01f);
}

TEST_F(ActionKeyTest, AKnockOutDarkensTheStageForAMoment) {
    Begin("", {});
    const auto isDark = [&] {
        engine->Run(1);
        const auto& values = picture->stage->cloneBg()->Get<MeshRenderer>()->Materials().front()->values;
        const auto color = values.find("_OverrideColor");
        return color != values.end() && color->second[0] < 1;
    };
    EXPECT_FALSE(isDark());
    battle->enemyTeam->activeChara().variableStatus().deathCause = DeathCause::NormalDamage;
    EXPECT_TRUE(isDark());
    engine->RunSeconds(1);
    EXPECT_FALSE(isDark());
}

}
