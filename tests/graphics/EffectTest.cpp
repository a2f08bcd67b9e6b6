#include "engine/core/FrameClock.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/effects/BeamController.hpp"
#include "graphics/effects/IntensiveLine.hpp"
#include "graphics/effects/ParticleField.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "scenes/GameTypes.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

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

}
