#include "GameTypes.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/filters/ColorMaps.hpp"
#include "graphics/effects/BeamController.hpp"
#include "graphics/effects/IntensiveLine.hpp"
#include "graphics/effects/ParticleField.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/effects/TrailRenderer.hpp"
#include "graphics/effects/TrailSupport.hpp"
#include "orvel/CurveText.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace {

struct Effects : TestEngine {
    Effects() : TestEngine(GameTypes(), GameContent(CONTENT_FOLDER)) {}

    ParticleSystemGenerator& generator = AddObject("effects").Add<ParticleSystemGenerator>();
};

TEST(ParticleSystemGenerator, UsesAnEffectAgainAsIfItWereNew) {
    Effects effects;
    int ends = 0;
    const auto make = [&] {
        return effects.generator.GenerateParticleSystem(
            {.model = "effects/bolt", .onFinish = Bound(&effects.generator, [&] { ends++; })});
    };
    GameObject* const first = make();
    effects.RunSeconds(3);
    EXPECT_FALSE(first->Get<ParticleSystem>()->Particles().empty()) << "it goes on until it is ended";
    effects.generator.Terminate(*first);
    effects.generator.Terminate(*first);
    EXPECT_TRUE(first->Active()) << "what flies goes out first";
    effects.RunSeconds(1);
    EXPECT_FALSE(first->Active());
    EXPECT_EQ(ends, 1);

    EXPECT_EQ(make(), first);
    effects.RunSeconds(3);
    EXPECT_TRUE(first->Active());
    EXPECT_FALSE(first->Get<ParticleSystem>()->Particles().empty());

    effects.generator.SetVisibilityByAll(false);
    effects.generator.Terminate(*first);
    effects.RunSeconds(1);
    EXPECT_EQ(effects.generator.GenerateParticleSystem(
                  {.model = "effects/bolt", .customId = ParticleSystemGenerator::ALWAYS_VISIBLE}),
              first);
    EXPECT_TRUE(first->Get<MeshRenderer>()->Enabled());
}

/// It may be drawn before it is updated.
TEST(ParticleSystemGenerator, NobodySeesInFullSizeWhatIsStillToGrow) {
    Effects effects;
    EXPECT_EQ(effects.generator.GenerateParticleSystem({.model = "gacha/arrival-hero"})->GetTransform().localScale.x,
              0);
}

/// What a hand has drawn stands still with it, and goes out behind it when its action is over.
TEST(ParticleSystemGenerator, LetsTrailsGoOut) {
    Effects effects;
    float ownTime = 1.0f / 60;
    GameObject& wake =
        *effects.generator.GenerateParticleSystem({.model = "effects/wake", .getDeltaTime = [&] { return ownTime; }});
    effects.Run(5);
    ownTime = 0;
    effects.Run(1);
    EXPECT_EQ(wake.Get<TrailRenderer>()->simulationSpeed, 0);
    ownTime = 1.0f / 60;
    effects.generator.Terminate(wake);
    effects.Run(2);
    EXPECT_TRUE(wake.Active());
    effects.Run(20);
    EXPECT_FALSE(wake.Active());
}

/// Its bearer leaves the field before it has gone out, and comes back.
TEST(ParticleSystemGenerator, ForgetsWhatEndsWhileNobodySeesIt) {
    Effects effects;
    GameObject& bearer = effects.AddObject("bearer");
    GameObject& effect = *effects.generator.GenerateParticleSystem({.model = "effects/poison", .parent = &bearer});
    effects.Run(5);
    effects.generator.Terminate(effect);
    bearer.SetActive(false);
    effects.Run(2);
    bearer.SetActive(true);
    effects.Run(2);
    EXPECT_FALSE(effect.ActiveInHierarchy());
}

/// As light that gathers at the end of a staff, however that is swung.
TEST(ParticleSystem, CarriesWhatFlies) {
    Effects effects;
    GameObject& object = effects.AddObject("hand");
    auto& system = object.Add<ParticleSystem>();
    for (const bool isCarried : {false, true}) {
        system.isCarried = isCarried;
        object.GetTransform().SetPosition({1, 0, 0});
        system.Play();
        system.Particles() = {{.position = {1, 2, 0}, .life = 9}};
        object.GetTransform().SetPosition({4, 0, 0});
        effects.RunSeconds(0.1);
        EXPECT_EQ(system.Particles().front().position, (Vector3{isCarried ? 4.0f : 1.0f, 2, 0}));
    }
}

TEST(ParticleField, LeavesAParticleInItsCentreAlone) {
    Effects effects;
    GameObject& object = effects.AddObject("field");
    auto& system = object.Add<ParticleSystem>();
    auto& field = object.Add<ParticleField>();
    field.radial_enable = field.drag_enable = field.vortex_enable = true;
    field.radial_attenuation = 2;
    field.vortex_magnitude = 0.1f;
    field.SetEnabled(false);
    field.SetEnabled(true);
    system.Particles() = {{.life = 9}, {.position = {2, 0, 0}, .life = 9}};
    effects.RunSeconds(0.5);
    EXPECT_EQ(system.Particles()[0].position, Vector3());
    EXPECT_GT(system.Particles()[1].position.x, 2);
    EXPECT_LT(system.Particles()[1].position.z, 0) << "it is taken round the axis";
}

/// By their flight, or all about one axis, at their own speeds.
TEST(ParticleField, TurnsItsParticles) {
    Effects effects;
    GameObject& object = effects.AddObject("field");
    auto& system = object.Add<ParticleSystem>();
    auto& field = object.Add<ParticleField>();
    field.moving_direction_enable = true;
    field.SetEnabled(false);
    field.SetEnabled(true);
    const std::vector<ParticleSystem::Particle>& particles = system.Particles();
    system.Particles() = {{.velocity = {0, 3, 0}, .life = 9}, {.velocity = {0, 0, -2}, .life = 9, .spin = 90}};
    effects.Run(1);
    EXPECT_NEAR(particles[0].rotation, 90, 0.01f);
    EXPECT_LT(particles[0].axis.x, 0) << "which turns forwards to upwards";
    EXPECT_NEAR(particles[1].rotation, 180, 0.01f);

    field.moving_direction_enable = false;
    field.fix_rotation_axis_enable = true;
    field.fix_rotation_axis = {};
    effects.RunSeconds(1);
    EXPECT_EQ(particles[0].axis, Vector3(0, 1, 0));
    EXPECT_NEAR(particles[0].rotation, 90, 0.01f);
    EXPECT_NEAR(particles[1].rotation, 270, 3);
}

TEST(BeamController, ShrinksAwayAndThenSaysSo) {
    Effects effects;
    GameObject& object = effects.AddObject("beam");
    object.Add<MeshRenderer>();
    auto& beam = object.Add<BeamController>();
    beam.Initialize({}, 1);
    beam.Aim({0, 0, 5});
    effects.Run(1);
    EXPECT_TRUE(object.Get<MeshRenderer>()->Mesh());
    int ends = 0;
    beam.Terminate(0.2f, Bound(&beam, [&] { ends++; }));
    effects.RunSeconds(0.1);
    EXPECT_EQ(ends, 0);
    effects.RunSeconds(0.2);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(object.Get<MeshRenderer>()->Mesh());
    object.SetActive(false);
    beam.Terminate(1, Bound(&beam, [&] { ends++; }));
    EXPECT_EQ(ends, 2) << "nobody would see it shrink";
}

TEST(IntensiveLine, DrawsTheSameLinesFromTheSameSeed) {
    Effects effects;
    auto& lines = effects.AddObject("lines").Add<IntensiveLine>();
    const auto make = [&](std::uint64_t seed) {
        lines.Seed(seed);
        return lines.MakeLines(10);
    };
    const std::vector<IntensiveLine::Line> plain = make(1);
    ASSERT_EQ(plain.size(), 40u);
    EXPECT_FLOAT_EQ(plain[0].base.y, 0.1f);
    EXPECT_NEAR(plain[0].right.x, 10 * std::sin(0.0349f), 1e-3f); // two degrees
    EXPECT_NEAR(plain[10].left.x, 10 * std::cos(0.0349f), 1e-3f); // a quarter further

    lines._data._radiusRand = 1;
    EXPECT_EQ(make(7)[3].base, make(7)[3].base);
    EXPECT_NE(make(7)[3].base, make(8)[3].base);
    lines._data._spanRand = -900; // would turn back for ever
    EXPECT_LE(make(1).size(), 3600u);
    lines._data = {._lineNum = 0, ._isSpeedLine = true};
    EXPECT_TRUE(make(1).empty());
}

/// It gets shorter at the end of its life, and then it is gone, or begins anew.
TEST(TrailSupport, LetsATrailEnd) {
    Effects effects;
    GameObject& object = effects.AddObject("trail");
    object.SetActive(false);
    auto& trail = object.Add<TrailRenderer>();
    trail.time = 0.4f;
    auto& support = object.Add<TrailSupport>();
    support.life_time = 2;
    support.life_fade_time = 0.5f;
    object.SetActive(true);
    effects.RunSeconds(1.4);
    EXPECT_FLOAT_EQ(trail.time, 0.4f);
    effects.RunSeconds(0.35);
    EXPECT_NEAR(trail.time, 0.2f, 0.03f);
    support.SetPause(true);
    effects.RunSeconds(1);
    EXPECT_TRUE(support.IsAlive());
    support.SetPause(false);
    effects.RunSeconds(0.3);
    EXPECT_FALSE(support.IsAlive());
    EXPECT_FALSE(object.Active());

    support.life_loop = true;
    object.SetActive(true);
    effects.RunSeconds(2.1);
    EXPECT_FLOAT_EQ(trail.time, 0.4f);
}

TEST(CustomGradient, BendsItsColours) {
    CustomGradient gradient;
    EXPECT_EQ(gradient.Evaluate(0.3f), Color());
    gradient.colorKeys = {{{0, 0, 1, 1}, 0.75f}, {{1, 0, 0, 1}, 0.25f}};
    EXPECT_EQ(gradient.Evaluate(0.1f), (Color{1, 0, 0, 1}));
    EXPECT_EQ(gradient.Evaluate(5), (Color{0, 0, 1, 1}));
    EXPECT_NEAR(gradient.Evaluate(0.5f).r, 0.5f, 0.01f);
    gradient._hChannel = AnimationCurve::Linear(1, 0.5f, 1.5f); // half way round
    const Color opposite = gradient.Evaluate(0);
    EXPECT_NEAR(opposite.r, 0, 0.01f);
    EXPECT_NEAR(opposite.g, 1, 0.01f);
    EXPECT_NEAR(opposite.b, 1, 0.01f);
    gradient.colorKeys.clear();
    EXPECT_EQ(gradient.Evaluate(0), Color());
    EXPECT_FLOAT_EQ(RenderingGradationMap::hardLight(1, 0.25f), 0.5f);
    EXPECT_FLOAT_EQ(RenderingGradationMap::hardLight(0.25f, 1), 1);
}

TEST(CurveText, KeepsCurvesAndGradients) {
    const AnimationCurve curve({{0, 1, 0, 2}, {1, 3, -1, 0}});
    const std::string text = CurveSerializer::Serialize(curve);
    EXPECT_EQ(std::ranges::count(text, '|'), 2);
    EXPECT_EQ(CurveSerializer::Deserialize(text).Evaluate(0.4f), curve.Evaluate(0.4f));
    EXPECT_EQ(CurveSerializer::Deserialize(text.substr(0, text.size() - 1)).Duration(), 0); // its last key is cut
    EXPECT_EQ(CurveSerializer::Deserialize("").Duration(), 0);

    const std::string written =
        R"({"c":{"r":1,"g":0,"b":0,"a":1},"t":0}|{"c":{"r":0,"g":0,"b":1,"a":1},"t":1}|={"a":0.5,"t":0}|)";
    const Gradient gradient = GradientSerializer::Deserialize(written);
    EXPECT_EQ(gradient.Evaluate(1), (Color{0, 0, 1, 0.5f}));
    const Gradient again = GradientSerializer::Deserialize(GradientSerializer::Serialize(gradient));
    EXPECT_EQ(again.Evaluate(0.3f), gradient.Evaluate(0.3f));
    EXPECT_TRUE(GradientSerializer::Deserialize("").keys.empty());
}

}
