#include "engine/sound/CueSource.hpp"
#include "engine/sound/Sound.hpp"
#include "support/engine/TestEngine.hpp"
#include "support/engine/WaveFile.hpp"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

namespace {

constexpr const char* SHEET = R"({
    "waves": {"all": {}},
    "cues": [{"id": 0, "wave": "all"}, {"id": 1, "blocks": [{"tracks": [{"wave": "all"}], "repeats": true}]}]
})";

/// A device that plays into the void, on its own thread and clock.
TEST(SoundDevice, PlaysWhileTheGameStartsStopsAndChangesSounds) {
    setenv("SDL_AUDIODRIVER", "dummy", true);
    Content content;
    content.Add("sound/test", std::string(SHEET) + '\0' + WaveFileOfSteps({0.1f}, 480));
    TestEngine engine({}, std::move(content));
    Sound& sound = engine.GetApplication().GetSound();
    CueSource& source = engine.AddObject("source").Add<CueSource>();
    sound.AddCueSheet("test", "test", "");
    sound.OpenDevice();
    ASSERT_TRUE(engine.Log().empty()) << engine.Log().front();

    const PlaybackId shortSound = source.Play("test", 0), loop = source.Play("test", 1);
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    for (int frame = 0; sound.Status(shortSound) == PlaybackStatus::Playing; frame++) {
        ASSERT_LT(std::chrono::steady_clock::now(), deadline) << "the device asks for no samples";
        sound.Stop(source.Play("test", 1), frame % 2 ? StopMode::Immediately : StopMode::WithRelease);
        sound.SetCategoryVolume("SE", static_cast<float>(frame % 10) / 10);
        engine.Run(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(sound.Status(loop), PlaybackStatus::Playing);
    EXPECT_TRUE(sound.Heard().empty());
}

TEST(SoundDevice, MissingOneLeavesSoundsOnTheFrameClock) {
    setenv("SDL_AUDIODRIVER", "none of these", true);
    TestEngine engine;
    Sound& sound = engine.GetApplication().GetSound();
    sound.OpenDevice();
    EXPECT_EQ(engine.Log().size(), 1U);
    engine.Run(1);
    EXPECT_EQ(sound.Heard().size(), 800U);
}

}
