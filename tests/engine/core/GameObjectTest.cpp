#include "engine/core/Objects.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

/// Writes down which hooks were called.
class Witness : public Component {
public:
    std::string calls;

    std::function<void()> awake = [] {}, update = [] {}, destroyed = [] {};

    void Awake() override { calls += "Awake ", awake(); }
    void OnEnable() override { calls += "OnEnable "; }
    void Start() override { calls += "Start "; }
    void Update() override { calls += "Update ", update(); }
    void LateUpdate() override { calls += "LateUpdate "; }
    void OnDisable() override { calls += "OnDisable "; }
    void OnDestroy() override { destroyed(); }
};

TEST(GameObject, HooksFollowTheActivityOfObjectAndParents) {
    TestEngine engine;
    GameObject& parent = engine.AddObject("parent");
    GameObject& child = parent.AddChild("child");
    parent.SetActive(false);
    Witness& witness = child.Add<Witness>();
    engine.Run(1);
    EXPECT_EQ(witness.calls, "") << "an object that is created inactive is not awake yet";

    parent.SetActive(true);
    engine.Run(1);
    EXPECT_EQ(std::exchange(witness.calls, ""), "Awake OnEnable Start Update LateUpdate ");

    witness.SetEnabled(false);
    engine.Run(1);
    parent.SetActive(false);
    witness.SetEnabled(true);
    parent.SetActive(true);
    EXPECT_EQ(witness.calls, "OnDisable OnEnable ");
}

TEST(GameObject, ScenesCountEveryChangeOfTheirTrees) {
    TestEngine engine;
    Scene &scene = engine.GetApplication().GetScenes().Persistent(), other("other");
    GameObject &parent = engine.AddObject("parent"), &child = parent.AddChild("child");
    Objects& objects = engine.GetApplication().GetObjects();
    struct Change {
        const char* name;
        const Scene& counts;
        std::function<void()> make;
    };
    const Change changes[] = {
        {"an object comes", scene, [&] { parent.AddChild("second"); }},
        {"a component comes", scene, [&] { parent.Add<Witness>(); }},
        {"an object rests", scene, [&] { parent.SetActive(false); }},
        {"an object wakes", scene, [&] { parent.SetActive(true); }},
        {"children change places", scene, [&] { child.SetSiblingIndex(1); }},
        {"a component goes", scene, [&] { objects.Destroy(*parent.Get<Witness>()), objects.EndDoomed(); }},
        {"a scene is built", other, [&] { other.SetBuilt(); }},
        {"an object leaves", scene, [&] { child.SetParent(other.Root()); }},
        {"an object arrives", other, [&] { parent.SetParent(other.Root()); }},
        {"an object goes", other, [&] { objects.DestroyImmediate(child); }},
    };
    for (const auto& [name, counts, make] : changes) {
        const std::size_t before = counts.Version();
        make();
        EXPECT_GT(counts.Version(), before) << name;
    }
    objects.FreeEnded();
}

TEST(GameObject, WhatCouldNotWakeDoesNotRun) {
    TestEngine engine;
    GameObject& object = engine.AddObject("object");
    object.SetActive(false);
    Witness& witness = object.Add<Witness>();
    witness.awake = [] { throw std::runtime_error("no such file"); };
    object.SetActive(true);
    engine.Run(2);
    EXPECT_EQ(witness.calls, "Awake ");
    EXPECT_FALSE(witness.Enabled());
}

TEST(GameObject, WhatIsAddedToTheDyingGoesWithThem) {
    TestEngine engine;
    Witness& witness = engine.AddObject("object").Add<Witness>();
    Ref<Witness> late;
    witness.destroyed = [&] { late = &witness.GetGameObject().AddChild("late").Add<Witness>(); };
    engine.GetApplication().GetObjects().Destroy(witness.GetGameObject());
    engine.Run(2);
    EXPECT_FALSE(late);
}

TEST(GameObject, AFrameCannotBeSteppedInsideAnother) {
    TestEngine engine;
    Witness& witness = engine.AddObject("object").Add<Witness>();
    witness.update = [&engine] { engine.Run(1); };
    engine.Run(2);
    EXPECT_EQ(witness.calls, "Awake OnEnable Start Update LateUpdate Update LateUpdate ");
    EXPECT_EQ(engine.Log().size(), 2U) << "each attempt is told";
}

TEST(GameObject, DestroyTakesEffectAtTheEndOfTheFrame) {
    TestEngine engine;
    GameObject& parent = engine.AddObject("parent");
    const Ref<Witness> witness = &parent.AddChild("child").Add<Witness>();
    engine.GetApplication().GetObjects().Destroy(parent);
    EXPECT_TRUE(witness);
    engine.Run(1);
    EXPECT_FALSE(witness);
    EXPECT_THROW(witness->SetEnabled(false), NullReference);
}

}
