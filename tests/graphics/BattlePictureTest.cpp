#include "graphics/stage/BattlePicture.hpp"
#include "GameTypes.hpp"
#include "assets/data/BattleCharacterData.hpp"
#include "battle/BattleManager.hpp"
#include "data/master/CharacterGroup.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Template.hpp"
#include "engine/ui/Toolkit.hpp"
#include "figures/Weapon.hpp"
#include "figures/model/ModelMaker.hpp"
#include "figures/model/Motions.hpp"
#include "figures/model/Rig.hpp"
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "graphics/character/CharacterModel.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/character/Garment.hpp"
#include "graphics/effects/BeamController.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/stage/GeneralStage.hpp"
#include "graphics/stage/PhotoStudio.hpp"
#include "rules/battle/SkillStatus.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <fstream>
#include <regex>

namespace {

struct Stage : TestEngine {
    explicit Stage(Content content = GameContent(CONTENT_FOLDER)) : TestEngine(GameTypes(), std::move(content)) {
        UseCharacterModels(GetApplication());
        GetApplication().GetRenderer().resolution = {90, 160};
    }

    CharacterModelManager& AddCharacter(const std::string& asset) {
        auto& model = AddObject("character").Add<CharacterModelManager>();
        const auto order = Asset<DataAsset>::Load("Character/Data/ModelOrder/" + asset).As<ModelOrderData>();
        model.Initialize(*order.Get());
        auto& animator = model.GetGameObject().Add<Animator>();
        animator.controllerName = order->animatorController;
        return model;
    }

    OrvelCamera& AddCamera() {
        GameObject& object = AddObject("camera");
        auto& camera = object.Add<Camera>();
        camera.cullingMask = 1;
        camera.background = {0.5f, 0.6f, 0.7f, 0};
        GameObject& simulator = object.AddChild("simulator");
        simulator.Add<Animator>().controllerName = "battle-camera";
        object.SetActive(false); // so that it wakes complete
        auto& orvelCamera = object.Add<OrvelCamera>();
        orvelCamera.simulator = &simulator.GetTransform();
        object.SetActive(true);
        return orvelCamera;
    }

    std::vector<std::uint8_t> TakePicture() {
        Run(1);
        GetApplication().GetRenderer().Draw();
        return GetApplication().GetRenderer().Picture().ReadPixels();
    }
};

/// By how much two pictures differ on average, from 0 to 255.
double Difference(const std::vector<std::uint8_t>& a, const std::vector<std::uint8_t>& b) {
    double sum = 0;
    for (std::size_t i = 0; i < a.size(); i++)
        sum += std::abs(int(a[i]) - int(b[i]));
    return sum / double(a.size());
}

/// What the keys of all actions name is there.
TEST(BattlePicture, HasWhatActionsAskFor) {
    Stage stage;
    auto& camera = stage.AddObject("simulator").Add<Animator>();
    camera.controllerName = "battle-camera";
    const Content& content = stage.GetApplication().GetScenes().GetContent();
    std::vector<std::string> names{"common", "conditions", "helper", "trickster"};
    for (const Weapon& weapon : Weapon::All())
        names.emplace_back(weapon.name);
    std::map<std::int32_t, std::string> shared; // what another file says of an action goes by its id
    for (const std::string& name : names) {
        auto& animator = stage.AddObject(name).Add<Animator>();
        animator.controllerName = MotionsOf(content, name);
        const auto document = Asset<DataAsset>::Load("action/" + name).As<Orvel::DocumentHolder>()->Unpack();
        for (const Orvel::Action& action : document->actions) {
            if (name == "common" || name == "conditions")
                shared.try_emplace(action.id, action.name);
            for (const auto& [id, known] : shared)
                EXPECT_EQ(action.id == id, action.name == known) << name << ": " << action.name << ", " << known;
            for (const Orvel::TimelineKey& key : action.keys) {
                if (const auto* const state = key.As<Orvel::State>())
                    EXPECT_TRUE(animator.HasState(state->stateName)) << action.name << " " << state->stateName;
                if (const auto* const move = key.As<Orvel::Camera>())
                    EXPECT_TRUE(camera.HasState(move->animationClip.name)) << action.name;
                if (const auto* const effect = key.As<Orvel::Effect>())
                    EXPECT_TRUE(content.Has("templates/" + effect->prefab.name + ".json")) << effect->prefab.name;
                if (const auto* const script = key.As<Orvel::Script>())
                    EXPECT_TRUE(script->scriptObject) << action.name;
            }
        }
    }
}

/// One misspelt word would else be told by each of its parts, and by all that move them.
TEST(BattlePicture, WhoseLookCantBeReadHasNoBody) {
    Content content(CONTENT_FOLDER);
    constexpr const char* SHEET = "characters/chr_0001_aki.json";
    content.Add(SHEET, std::regex_replace(content.Read(SHEET), std::regex("\"sword\""), "\"swrod\""));
    AddCharacterModels(content);
    Stage stage(std::move(content));
    stage.AddCharacter("chr_0001_aki").GetGameObject().Get<Animator>()->Play("idle");
    stage.Run(2);
    EXPECT_EQ(stage.Log(), std::vector<std::string>());
}

/// Else there would be nothing to see, and nobody would hear of it.
TEST(BattlePicture, EffectsAreMadeOfShapesThatExist) {
    const Content content = GameContent(CONTENT_FOLDER);
    const std::regex mesh("\"mesh\": \"([^\"]+)\"");
    for (const std::string& effect : content.NamesIn("templates/effects")) {
        const std::string text = content.Read("templates/effects/" + effect + ".json");
        for (std::sregex_iterator found(text.begin(), text.end(), mesh), end; found != end; ++found)
            EXPECT_TRUE(MakeModel(content, (*found)[1])) << effect << " " << (*found)[1];
    }
}

TEST(BattlePicture, OnlySkillsThatDealDamageStrike) {
    Stage stage;
    AddDataBase(stage);
    const auto common = Asset<DataAsset>::Load("action/common").As<Orvel::DocumentHolder>();
    for (const character_spec_master_novir& spec : character_spec_master_novir::data()) {
        const std::string name = character_property_master::GetData(spec.character_id)->character_asset_name;
        const auto character = Asset<DataAsset>::Load(BattleCharacterData::NameOf(name)).As<BattleCharacterData>();
        Orvel::DocumentRoot root = *common->Unpack();
        for (const Asset<Orvel::DocumentHolder>& own : character->orvelDocuments)
            root.OverrideActions(*own->Unpack());
        const auto strikes = [&](const std::string& actionName) {
            bool isStruck = false;
            for (const Orvel::Action* action = root.Find(actionName); action;
                 action = action->importActionName.empty() ? nullptr : root.Find(action->importActionName))
                isStruck |= std::ranges::any_of(action->keys, &Orvel::TimelineKey::IsHit);
            return isStruck;
        };
        const std::array skills{spec.charge_skill_a_id, spec.charge_skill_b_id, spec.charge_skill_c_id};
        for (std::size_t i = 0; i < skills.size(); i++) {
            const auto skill = character_skill_spec_master::GetData(skills[i]);
            const bool dealsDamage = IsDamageSkill(AttackParameterType(skill->attack_type));
            const std::string action = std::string("Skill") + "ABC"[i];
            EXPECT_EQ(strikes(action), dealsDamage) << name << " " << action;
            EXPECT_EQ(strikes("SSA" + action), dealsDamage) << name << " SSA" << action;
        }
    }
}

TEST(BattlePicture, FightersStandOnTheGroundWhateverTheyCarry) {
    Stage stage;
    for (const char* const bearer :
         {"chr_0001_aki", "chr_0002_bran", "chr_0010_juna", "chr_0014_nilo", "chr_0003_cleo", "chr_0004_dara"}) {
        CharacterModelManager& model = stage.AddCharacter(bearer);
        auto& animator = *model.GetGameObject().Get<Animator>();
        const auto heightOf = [&](CharacterNode::Id node) {
            return CharacterRig::FindNode(model.GetGameObject(), node)->GetTransform().Position().y;
        };
        for (const char* const motion : {"idle", "stance", "hurt", "slash", "down", "weak"}) {
            EXPECT_TRUE(animator.HasState(motion)) << bearer;
            animator.Play(motion);
            for (int i = 0; i < 10; i++) {
                stage.RunSeconds(0.05);
                const float lowest = std::min(heightOf(CharacterNode::b_L_Toe), heightOf(CharacterNode::b_R_Toe));
                EXPECT_GT(lowest, -0.08f) << bearer << " " << motion;
                EXPECT_LT(lowest, 0.2f) << bearer << " " << motion;
            }
        }
    }
}

/// At full quality it is drawn on the screen itself, where nothing would stay of it.
TEST(BattlePicture, StaysWhileItIsPaused) {
    Stage stage;
    GameObject& scene = stage.AddObject("scene");
    scene.Add<Canvas>();
    auto& picture = Instantiate(Template<BattlePicture>{"BattlePicture"}, scene);
    picture.quality = Saved::ScreenQuality::High;
    stage.AddCharacter("chr_0001_aki").GetTransform().SetPosition({0, -1, 3.2f});
    stage.Run(2);
    const std::vector<std::uint8_t> seen = stage.TakePicture();
    EXPECT_FALSE(picture.shown->Enabled());
    picture.camera->GetGameObject().Add<FinalGauss>().iterations = 1;
    const std::vector<std::uint8_t> blurred = stage.TakePicture();
    picture.camera->SetEnabled(false);
    EXPECT_EQ(stage.TakePicture(), blurred);
    EXPECT_GT(Difference(seen, blurred), 0.1);
    EXPECT_LT(Difference(seen, blurred), 30); // and not black
}

/// A skirt lies before the knees and behind them, a cloak behind both.
TEST(BattlePicture, LegsStayWithinWhatHangsAroundThem) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0011_kaz"); // who has a coat and a cape
    auto& animator = *model.GetGameObject().Get<Animator>();
    GameObject& waist = *CharacterRig::FindNode(model.GetGameObject(), CharacterNode::b_C_Pelvis);
    GameObject& chest = *CharacterRig::FindNode(model.GetGameObject(), CharacterNode::b_C_Chest);
    for (const char* motion : {"idle", "stance", "slash", "smash", "rush", "weak"}) {
        animator.Play(motion);
        for (int i = 0; i < 8; i++) {
            stage.RunSeconds(0.05);
            for (const std::string side : {"L", "R"}) {
                const Vector3 hip = waist.Find(side + "Leg1")->GetTransform().Position(),
                              knee = waist.Find(side + "Leg1/" + side + "Leg2")->GetTransform().Position();
                const auto placeIn = [&](GameObject& hinge, Vector3 place) {
                    return hinge.GetTransform().LocalToWorld().Inverse().Point(place);
                };
                const auto depthIn = [&](GameObject& hinge) { return placeIn(hinge, knee); };
                const Vector3 thigh = placeIn(*waist.Find(side + "SkirtFront"), Mix(hip, knee, 0.7f));
                const Vector3 front = depthIn(*waist.Find(side + "SkirtFront")),
                              back = depthIn(*waist.Find(side + "SkirtBack")), cloak = depthIn(*chest.Find("Cloak"));
                constexpr float THICKNESS = 0.08f;                                 // of a thigh
                constexpr float FLARE = 0.31f, ASIDE = 0.45f, CLOAK_FLARE = 0.18f; // as they hang at rest, by depth
                EXPECT_LT(front.z, -front.y * FLARE) << motion;
                EXPECT_GT(back.z, back.y * FLARE) << motion;
                EXPECT_LT(thigh.x * (side == "L" ? -1.0f : 1.0f) + THICKNESS, -thigh.y * ASIDE) << motion;
                EXPECT_GT(cloak.z, cloak.y * CLOAK_FLARE) << motion;
            }
        }
    }
}

/// Else it would stand out beside him like a board, seen along its edge.
TEST(BattlePicture, ACloakStaysBehindWhoeverTurnsHisShoulders) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0012_lia");
    GameObject& chest = *CharacterRig::FindNode(model.GetGameObject(), CharacterNode::b_C_Chest);
    const auto turned = [](const GameObject& object) {
        const Vector3 across = object.GetTransform().LocalToWorld().Direction({1, 0, 0});
        return std::abs(std::atan2(across.z, across.x));
    };
    for (const char* const motion : {"slash", "back slash, theirs"}) {
        model.GetGameObject().Get<Animator>()->Play(motion);
        stage.RunSeconds(0.5);
        EXPECT_GT(turned(chest), 0.5f) << motion;
        EXPECT_LT(turned(*chest.Find("Cloak/CloakEnd")), 0.6f * turned(chest)) << motion;
    }
}

/// Who strikes stands on one side of the picture or on the other, and never turns his back to it.
TEST(BattlePicture, OpponentsTurnToTheOtherSide) {
    for (const char* const asset : {"chr_0012_lia", "chr_0011_kaz", "chr_0015_oda", "chr_0010_juna"}) {
        Stage stage;
        CharacterModelManager& model = stage.AddCharacter(asset);
        const auto aside = [&](const char* motion) {
            model.GetGameObject().Get<Animator>()->Play(motion);
            stage.RunSeconds(0.2);
            const GameObject& chest = *CharacterRig::FindNode(model.GetGameObject(), CharacterNode::b_C_Chest);
            return chest.GetTransform().LocalToWorld().Direction({0, 0, 1}).x;
        };
        EXPECT_LT(aside("slash"), -0.2f) << asset;
        EXPECT_GT(aside("slash, theirs"), 0.2f) << asset;
    }
}

/// The small and the tall do, and what they wear lies on the ground around them, though not as wide as a robe is long.
TEST(BattlePicture, WhoeverLosesSitsDown) {
    constexpr const char* GARMENT[] = {"LSkirtFront", "RSkirtSide", "LSkirtBack", "Stomach/Chest/Cloak/CloakEnd"};
    Stage stage;
    for (const char* const loser : {"chr_0016_pico", "chr_0007_gil", "chr_0017_quin", "chr_0022_vela"}) {
        CharacterModelManager& model = stage.AddCharacter(loser);
        const float length = model.GetGameObject().GetInChildren<Garment>().front()->length;
        const GameObject& waist = *CharacterRig::FindNode(model.GetGameObject(), CharacterNode::b_C_Pelvis);
        for (const char* const motion : {"sitDown", "fall"}) {
            model.GetGameObject().Get<Animator>()->Play(motion);
            stage.RunSeconds(2);
            EXPECT_NEAR(waist.GetTransform().Position().y, 0.19f, 0.06f) << loser << " " << motion;
            for (const std::string hinge : GARMENT) {
                const Transform& cloth = waist.Find(hinge)->GetTransform();
                const float reach = hinge.ends_with("CloakEnd") ? cloth.LocalPosition().Length() : length; // half of it
                const Vector3 end = cloth.LocalToWorld().Point({0, -reach, 0});
                EXPECT_GT(end.y, -0.2f) << loser << " " << motion << " " << hinge;
                EXPECT_LT(std::abs(end.x), 0.6f) << loser << " " << motion << " " << hinge;
            }
        }
    }
}

/// Nobody turns to stone in a pose that he holds, unless he is frozen or his own time stands still.
TEST(BattlePicture, WhoeverHoldsAPoseBreathesOnFeetThatStay) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0012_lia");
    float ownTime = 1 / 60.0f;
    model.SetDeltaTimeDelegate([&] { return ownTime; });
    auto& animator = *model.GetGameObject().Get<Animator>();
    animator.Play("challenge"); // which is a single pose
    stage.RunSeconds(0.5);
    /// How far it comes in two seconds.
    const auto moved = [&](CharacterNode::Id node) {
        const Transform& place = CharacterRig::FindNode(model.GetGameObject(), node)->GetTransform();
        const Vector3 before = place.Position();
        float farthest = 0;
        for (int i = 0; i < 20; i++) {
            stage.RunSeconds(0.1);
            farthest = std::max(farthest, (place.Position() - before).Length());
        }
        return farthest;
    };
    EXPECT_GT(moved(CharacterNode::b_C_Head), 0.008f);
    EXPECT_GT(moved(CharacterNode::g_R_Weapon), 0.015f);
    EXPECT_LT(moved(CharacterNode::b_L_Foot), 0.002f);
    EXPECT_LT(moved(CharacterNode::b_R_Foot), 0.002f);
    animator.Play("frozen");
    stage.RunSeconds(0.1);
    EXPECT_LT(moved(CharacterNode::g_R_Weapon), 1e-5f);
    animator.Play("challenge");
    ownTime = 0;
    stage.RunSeconds(0.1);
    EXPECT_LT(moved(CharacterNode::g_R_Weapon), 1e-5f);
}

/// Its rear end passes beside him.
TEST(BattlePicture, NobodyThrustsASpearThroughHimself) {
    const Vector3 REAR = Vector3{-0.1f, -0.23f, -0.49f} * MODEL_SCALE; // from the hand
    Stage stage;
    for (const char* const bearer : {"chr_0016_pico", "chr_0021_ugo"}) {
        CharacterModelManager& model = stage.AddCharacter(bearer);
        const auto node = [&](CharacterNode::Id id) -> const Transform& {
            return CharacterRig::FindNode(model.GetGameObject(), id)->GetTransform();
        };
        for (const char* const motion : {"slash", "back slash, theirs"}) {
            model.GetGameObject().Get<Animator>()->Play(motion);
            stage.RunSeconds(0.4);
            const Vector3 rear = node(CharacterNode::b_C_Chest)
                                     .LocalToWorld()
                                     .Inverse()
                                     .Point(node(CharacterNode::g_R_Weapon).LocalToWorld().Point(REAR));
            EXPECT_GT(std::hypot(rear.x, rear.z), 0.1f * MODEL_SCALE) << bearer << " " << motion;
        }
    }
}

TEST(CharacterModelManager, ShowsOnePartOfEachGroup) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0001_aki");
    const auto shown = [&] {
        std::vector<std::string> names;
        for (const MeshRenderer* const renderer : model.ActiveRenderers())
            names.push_back(renderer->mesh);
        std::ranges::sort(names);
        return names;
    };
    using Names = std::vector<std::string>;
    EXPECT_EQ(shown(), (Names{"chr_0001_aki/body", "chr_0001_aki/face", "chr_0001_aki/hair", "chr_0001_aki/weapon"}));
    EXPECT_NEAR(model.GetRoughBodySize(), 1.4f, 0.1f);

    const int other =
        model.AddModel(0, {"models/chr_0002_bran/hair"}, CharacterNode::b_C_Head, CharacterModelManager::Hair);
    EXPECT_EQ(other, 1);
    model.SetVisible(false);
    model.SwitchSecondaryModel(CharacterModelManager::Hair, other);
    EXPECT_EQ(shown(), Names());
    model.SetVisible(true);
    EXPECT_EQ(shown(), (Names{"chr_0001_aki/body", "chr_0001_aki/face", "chr_0001_aki/weapon", "chr_0002_bran/hair"}));
    model.SwitchSecondaryModel(CharacterModelManager::Hair, 5);
    EXPECT_EQ(shown().size(), 3u);
    EXPECT_EQ(model.AddModel(1, {"models/chr_0002_bran/hair"}, 0, CharacterModelManager::Hair), -1);
}

/// It was stopped, and then another hair was shown, which was let go in its place.
TEST(CharacterModelManager, HairThatComesBackSways) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0001_aki");
    const int other =
        model.AddModel(0, {"models/chr_0002_bran/hair"}, CharacterNode::b_C_Head, CharacterModelManager::Hair);
    const auto sways = [&] {
        const auto parts = model.ActiveRenderers();
        const MeshRenderer& hair = **std::ranges::find(parts, "chr_0001_aki/hair", &MeshRenderer::mesh);
        const float before = hair.ripple;
        stage.Run(2);
        return hair.ripple != before;
    };
    model.SetSwayAnimation(false, CharacterModelManager::Hair);
    EXPECT_FALSE(sways());
    model.SwitchSecondaryModel(CharacterModelManager::Hair, other);
    model.SetSwayAnimation(true, CharacterModelManager::Hair);
    model.SwitchSecondaryModelToDefault(CharacterModelManager::Hair);
    EXPECT_TRUE(sways());
}

TEST(CharacterModelManager, LetsSparksFlyInTheCharactersOwnTime) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0001_aki");
    auto& effects = model.GetGameObject().Add<ParticleSystemGenerator>();
    model.SetDeltaTimeDelegate([] { return 0.0f; });
    model.AddModel(0, {"effects/bolt"}, CharacterNode::b_C_Head, CharacterModelManager::Hair);
    const Ref<GameObject> sparks = effects.FindInstanceByInstanceId(0);
    ASSERT_TRUE(sparks);
    EXPECT_EQ(sparks->Parent(), CharacterRig::FindNode(model.GetGameObject(), CharacterNode::b_C_Head));
    stage.RunSeconds(0.5);
    EXPECT_EQ(sparks->Get<ParticleSystem>()->Time(), 0);
}

/// Another body takes over the head and the pose.
TEST(CharacterModelManager, ChangesBodiesWithoutAJump) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0001_aki");
    auto& animator = *model.GetGameObject().Get<Animator>();
    animator.Play("cheer");
    stage.RunSeconds(0.8);
    const float time = animator.NormalizedTime();
    const int other =
        model.AddModel(0, {"models/chr_0002_bran/body"}, CharacterNode::Null, CharacterModelManager::Body);
    model.SwitchBodyModel(other, true);
    EXPECT_EQ(animator.CurrentState(), "cheer");
    EXPECT_FLOAT_EQ(animator.NormalizedTime(), time);
    stage.Run(2);
    const GameObject& hand = *CharacterRig::FindNode(model.GetGameObject(), CharacterNode::b_R_Hand);
    EXPECT_GT(hand.GetTransform().Position().y, 1.5f); // raised by the new body's animation
    EXPECT_EQ(model.GetGameObject().Children().size(), 1u);
    EXPECT_EQ(stage.Log(), std::vector<std::string>());
}

TEST(OrvelCamera, TakesOverAndGivesBack) {
    Stage stage;
    OrvelCamera& camera = stage.AddCamera();
    GameObject& owner = stage.AddObject("owner");
    GameObject& other = stage.AddObject("other");
    owner.GetTransform().SetPosition({10, 0, 0});
    stage.Run(2);
    EXPECT_EQ(camera.GetTransform().Position(), Vector3());

    camera.SetCameraActive(true, owner, &owner);
    camera.ChangeAnimatorPose("challenge", 0, 0, 1);
    camera.positionBlendRate = camera.rotationBlendRate = camera.scaleBlendRate = 1;
    stage.Run(2);
    EXPECT_GT(camera.GetTransform().Position().x, 9);
    EXPECT_LT(camera.GetGameObject().Get<Camera>()->fieldOfView, 40);
    EXPECT_GT(camera.GetTransform().Position().z, 2.5f);
    camera.ChangeAnimatorPose("challenge", 0, 0.5f, 1); // from the middle
    stage.Run(1);
    EXPECT_NEAR(camera.GetTransform().Position().z, 2.1f, 0.05f);
    camera.SetSpeed(0);
    stage.Run(1);
    const Vector3 place = camera.GetTransform().Position();
    camera.offsetPosition = {0.3f, 0.4f, 0};
    stage.Run(1);
    EXPECT_NEAR((camera.GetTransform().Position() - place).Length(), 0.5f, 0.001f);

    camera.SetCameraActive(false, other, nullptr);
    EXPECT_TRUE(camera.isMotionCameraEnabled());
    camera.SetCameraActive(false, owner, nullptr);
    EXPECT_FALSE(camera.isMotionCameraEnabled());
    stage.Run(1);
    EXPECT_EQ(camera.GetTransform().Position(), Vector3());
    EXPECT_EQ(camera.GetGameObject().Get<Camera>()->fieldOfView, 60);
}

/// Each filter changes the picture, and no two of them alike.
TEST(OrvelCamera, HasFiltersThatCanBeToldApart) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0001_aki");
    model.GetTransform().SetPosition({0, -1, 3.2f});
    model.SetDeltaTimeDelegate([] { return 0.0f; }); // so that nothing but the filters changes
    OrvelCamera& camera = stage.AddCamera();
    stage.Run(3);
    OrvelCamera::FilterEntry plain;
    plain.glareParam.isEnable = false;
    std::vector<std::pair<std::string, OrvelCamera::FilterEntry>> entries(6, {"none", plain});
    entries[1].first = "radial";
    entries[1].second.radialParam = {true, 80, 0.5f, 0.5f};
    entries[2].first = "gradation";
    entries[2].second.gradientParam.isEnable = true;
    entries[2].second.gradientParam.gradient = {{{0, {1, 0, 0, 0}}, {1, {0, 0, 0.4f, 1}}}};
    entries[3].first = "colour";
    entries[3].second.colorParam = {.isEnable = true, .saturation = 0};
    entries[4].first = "aura";
    entries[4].second.auraParam.isEnable = true;
    entries[5].first = "bright";
    entries[5].second.colorParam = {.isEnable = true, .brightness = {0.3f, 0.3f, 0.3f, 1}};
    std::vector<std::vector<std::uint8_t>> pictures;
    for (const auto& [name, entry] : entries) {
        camera.CurrentEntry() = entry;
        pictures.push_back(stage.TakePicture());
    }
    for (std::size_t i = 0; i < pictures.size(); i++)
        for (std::size_t j = 0; j < i; j++)
            EXPECT_GT(Difference(pictures[i], pictures[j]), 0.5) << entries[i].first << " " << entries[j].first;

    // What has faded away leaves the picture as it is. SUB alone takes the picture away from the colour.
    for (const BlendMode mode : {BlendMode::NORMAL, BlendMode::ADD, BlendMode::MUL, BlendMode::REVERSE_SUB,
                                 BlendMode::HIGH_LIGHT, BlendMode::SCREEN}) {
        OrvelCamera::FilterEntry faded = entries[2].second;
        faded.gradientParam.gradient = {{{0, {1, 0.2f, 0, 1}}}};
        faded.gradientParam.blendMode = mode;
        faded.gradientParam.fade = 0;
        camera.CurrentEntry() = plain;
        const std::vector<std::uint8_t> before = stage.TakePicture();
        camera.CurrentEntry() = faded;
        EXPECT_LT(Difference(stage.TakePicture(), before), 0.5) << int(mode);
    }
}

/// What a key says of light and ink is seen, and over with it. A key that says nothing of it changes nothing.
TEST(CharacterModelManager, ShowsWhatKeysSayOfItsMaterials) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0009_ivo");
    model.GetTransform().SetPosition({0, -1, 3.2f});
    OrvelCamera& camera = stage.AddCamera();
    camera.CurrentEntry().glareParam = {true, 3, 4, 0.2f};
    stage.Run(3);
    const auto look = [&] {
        stage.GetApplication().GetRenderer().Draw();
        return stage.GetApplication().GetRenderer().Picture().ReadPixels();
    };
    const std::vector<std::uint8_t> before = look();
    const auto lookDuring = [&](const Orvel::Material& key) {
        model.SetMaterialShaderParams(key, true);
        std::vector<std::uint8_t> seen = look();
        model.SetMaterialShaderParams(key, false);
        EXPECT_TRUE(look() == before);
        return seen;
    };
    const Orvel::Material silent{
        .auraMask = {1, 0.92f, 0.016f, 1}, .lightVector = {-0.51f, 0.69f, -0.51f}, .reflectionCoeff = 0};
    EXPECT_TRUE(lookDuring(silent) == before);
    Orvel::Material shining = silent;
    shining.reflectionCoeff = 0.5f;
    const std::vector<std::uint8_t> plain = lookDuring(shining);
    struct Case {
        const char* name;
        void (*change)(Orvel::Material& key);
    };
    Orvel::Material lit = shining;
    lit.ambient = {0.5f, 0.5f, 1, 1};
    EXPECT_TRUE(lookDuring(lit) == plain) << "a command of its own says how the place lights him";
    for (const auto& [name, change] : {Case{"status", [](Orvel::Material& key) { key.status = {0.3f, 0, 0, 1}; }},
                                       {"outline", [](Orvel::Material& key) { key.outline = {1, 0, 0, 1}; }},
                                       {"outlineWidth", [](Orvel::Material& key) { key.outlineWidth = 0.004f; }},
                                       {"rim", [](Orvel::Material& key) { key.rim = {1, 1, 1, 1}; }},
                                       {"specular", [](Orvel::Material& key) { key.specular = {0, 0, 0, 1}; }},
                                       {"glare", [](Orvel::Material& key) { key.glare = {1, 1, 1, 1}; }}}) {
        SCOPED_TRACE(name);
        Orvel::Material key = shining;
        change(key);
        EXPECT_GT(Difference(lookDuring(key), plain), 0.1);
    }
}

TEST(MotionBlurFilter, ForgetsWhatItKeptForAnotherDelay) {
    Stage stage;
    CharacterModelManager& model = stage.AddCharacter("chr_0001_aki");
    model.GetTransform().SetPosition({0, -1, 3.2f});
    OrvelCamera& camera = stage.AddCamera();
    stage.Run(3);
    camera.CurrentEntry().motionBlurParam = {.isEnable = true, .blur = 0.9f, .delay = 1};
    const std::vector<std::uint8_t> seen = stage.TakePicture();
    model.GetTransform().SetPosition({0, -100, 0});
    const std::vector<std::uint8_t> trace = stage.TakePicture();
    camera.CurrentEntry().motionBlurParam.delay = 3;
    const std::vector<std::uint8_t> fresh = stage.TakePicture();
    camera.CurrentEntry().motionBlurParam.isEnable = false;
    const std::vector<std::uint8_t> plain = stage.TakePicture();
    EXPECT_GT(Difference(trace, plain), Difference(seen, plain) / 2);
    EXPECT_LT(Difference(fresh, plain), 0.1);
}

struct StandingCamera : NormalCameraBase {
    CameraParam CalcCameraParam(const Transform&, const Camera&) override {
        CameraParam param;
        param.pos = {1.25f, 1.95f, -4.1f};
        param.rot = Quaternion::Look({-1.2f, -1, 5.7f});
        param.fov = 46;
        return param;
    }
};

/// Compares what is drawn now with a picture that somebody has looked at, and leaves the new one beside it when they
/// differ: look at it, and take it over when it is right.
void ExpectPicture(Stage& stage, const std::string& name) {
    Renderer& renderer = stage.GetApplication().GetRenderer();
    const std::string known = std::string(CONTENT_FOLDER) + "/../tests/graphics/pictures/" + name;
    std::ifstream file(known + ".png", std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(file), {}};
    renderer.Draw();
    const std::vector<std::uint8_t> drawn = renderer.Picture().ReadPixels();
    double difference = 255;
    if (!bytes.empty()) {
        const RenderTarget target(int(renderer.resolution.x), int(renderer.resolution.y), false);
        renderer.Copy(*Texture::FromFile(bytes), target, {.shader = renderer.GetShader("Filters/Copy")});
        difference = Difference(drawn, target.ReadPixels());
    }
    constexpr double TOLERANCE = 2; // drivers round and filter differently
    EXPECT_LT(difference, TOLERANCE) << name;
    if (difference >= TOLERANCE)
        renderer.Picture().WritePng(known + "-new.png");
}

TEST(BattlePicture, LooksAsItDid) {
    Stage stage;
    stage.GetApplication().GetRenderer().resolution = {180, 320};
    auto& place = stage.AddObject("stage").Add<GeneralStage>();
    place.CreateBgByDemo3D("st_arena", false, {});
    OrvelCamera& camera = stage.AddCamera();
    camera.CurrentEntry().glareParam.isEnable = true;
    camera.GetGameObject().Add<StandingCamera>();
    stage.AddCharacter("chr_0001_aki");
    CharacterModelManager& far = stage.AddCharacter("chr_0009_ivo");
    far.GetTransform().SetPosition({0, 0, 8});
    far.GetTransform().SetRotation({0, 1, 0, 0});
    stage.Run(2);
    ExpectPicture(stage, "fighters");

    auto& generator = stage.AddObject("effects").Add<ParticleSystemGenerator>();
    GameObject& beam = *generator.GenerateParticleSystem(
        {.model = "effects/great-beam", .position = {0.4f, 1.6f, 0.8f}, .tint = {0.4f, 0.8f, 1, 1}});
    beam.Get<BeamController>()->Initialize({}, 1);
    beam.Get<BeamController>()->Aim({0, 1.2f, 8});
    stage.Run(1);
    ExpectPicture(stage, "beam");
}

/// Several characters act outside of any battle, side by side.
TEST(PhotoStudio, StagesCharactersWhoAct) {
    Stage stage;
    GameObject& object = stage.AddObject("studio");
    object.SetActive(false);
    auto& studio = object.Add<PhotoStudio>();
    for (const auto& [asset, actions] :
         {std::pair("chr_0001_aki", "action/conditions"), {"chr_0002_bran", "demo/film/back-tove"}})
        studio.charaData.push_back(
            {Asset<DataAsset>::Load(std::string("Character/Data/ModelOrder/") + asset).As<ModelOrderData>(),
             {Asset<DataAsset>::Load(actions).As<Orvel::DocumentHolder>()}});
    object.SetActive(true);
    ASSERT_TRUE(stage.RunUntil([&] { return studio.Models().size() == 2 && studio.Models()[1]->isInitialized(); }));
    CharacterModel& model = *studio.Models()[0];
    EXPECT_EQ(model.GetActionName(), "Idle");
    EXPECT_EQ(studio.Models()[1]->GetActionName(), "Production") << "it has another action with the number 0";
    EXPECT_FALSE(model.isActionInProgress());
    EXPECT_NEAR(model.characterSize(), 1.4f, 0.1f);

    const auto tint = [&] {
        const auto& renderers = model.GetGameObject().Get<CharacterModelManager>()->ActiveRenderers();
        return renderers.front()->Materials().front()->values.at("_AmbColor")[2];
    };
    model.PlayAction("StateFreeze");
    stage.RunSeconds(0.1);
    EXPECT_GT(tint(), 1);
    model.PlayAction("Buff"); // it is frozen
    EXPECT_EQ(model.GetActionName(), "StateFreeze");
    model.PlayDefaultAction();
    stage.RunSeconds(0.1);
    EXPECT_EQ(tint(), 1);
    EXPECT_EQ(stage.Log(), std::vector<std::string>());
}

}
