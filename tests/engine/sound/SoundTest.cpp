#include "engine/sound/CueSource.hpp"
#include "support/engine/TestEngine.hpp"
#include "support/engine/WaveFile.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

namespace {

// The recordings are steps of 100 ms: 0.5, 0.25 and 0.125.
constexpr const char* SHEET = R"({
    "controls": {"power": 2},
    "selectors": {"Size": "Small"},
    "waves": {
        "half": {"begin": 0, "length": 4800}, "quarter": {"begin": 4800, "length": 4800}, "eighth": {"begin": 9600},
        "wrong note": {"tune": {"notes": "c4 h4"}}, "beyond": {"begin": 99999999}
    },
    "cues": [
        {"id": 0, "wave": "half", "release": 0.05},
        {"id": 1, "category": "BGM", "blocks": [
            {"tracks": [{"wave": "half"}]},
            {"tracks": [{"wave": "quarter"}], "repeats": true},
            {"tracks": [{"wave": "eighth"}]}]},
        {"id": 2, "wave": "half", "curves": [
            {"control": "power", "volume": {"keys": [[0, 0], [1, 1]]}},
            {"control": "side", "pan": {"keys": [[0, -1], [1, 1]]}}]},
        {"id": 3, "blocks": [{"tracks": [
            {"wave": "half", "selector": "Size", "label": "Small"},
            {"wave": "quarter", "selector": "Size", "label": "Large"},
            {"wave": "eighth"}]}]},
        {"id": 10, "wave": "wrong note"}, {"id": 11, "wave": "beyond"}, {"id": 12, "wave": "nowhere"}
    ]
})";

class SoundTest : public testing::Test {
protected:
    static Content Files() {
        Content content;
        content.Add("sound/test", SHEET);
        content.Add("sound/bank", WaveFileOfSteps({0.5f, 0.25f, 0.125f}, 4800));
        content.Add("sound/buses.json", R"([{"bus": 3, "delay": 0.2, "feedback": 0.5}])");
        return content;
    }

    SoundTest() : engine({}, Files()), source(engine.AddObject("source").Add<CueSource>()) {
        sound().AddCueSheet("test", "test", "bank");
    }

    Sound& sound() { return engine.GetApplication().GetSound(); }

    /// Lets one frame of this length pass.
    std::span<const StereoSample> Hear(double seconds) {
        engine.GetApplication().Step(seconds);
        return sound().Heard();
    }
    float HearLeft(double seconds) { return Hear(seconds).back().left; }
    float HearRight(double seconds) { return Hear(seconds).back().right; }

    TestEngine engine;
    CueSource& source;
};

TEST_F(SoundTest, CueIsHeardFromTheFrameInWhichItStarts) {
    const PlaybackId playback = source.Play("test", 0);
    const auto heard = Hear(0.15);
    ASSERT_EQ(heard.size(), 7200U);
    EXPECT_EQ(heard.front().left, 0.5f);
    EXPECT_EQ(heard[4799].right, 0.5f);
    EXPECT_EQ(heard[4800].left, 0);
    EXPECT_EQ(sound().Status(playback), PlaybackStatus::Removed);
    EXPECT_EQ(sound().Position(playback), -1);
}

TEST_F(SoundTest, BlockRepeatsUntilAnotherIsAskedFor) {
    const PlaybackId music = source.Play("test", 1);
    EXPECT_EQ(HearLeft(0.1), 0.5f);
    EXPECT_EQ(HearLeft(0.25), 0.25f);
    EXPECT_EQ(sound().Position(music), 150) << "a repeat goes back";
    sound().SetNextBlock(music, 77);
    sound().SetNextBlock(music, 2);
    const auto heard = Hear(0.1);
    EXPECT_EQ(heard[2399].left, 0.25f);
    EXPECT_EQ(heard[2400].left, 0.125f);
    EXPECT_EQ(sound().Sounding().at(0).block, 2);
    Hear(0.1);
    EXPECT_TRUE(sound().Sounding().empty());
}

TEST_F(SoundTest, StartsAtAnyPosition) {
    struct Case {
        std::int64_t start, position;
        float value;
    };
    for (const Case& one : {Case{50, 60, 0.5f}, Case{150, 160, 0.25f}, Case{250, 260, 0.125f}}) {
        const PlaybackId playback = source.Play("test", 1, one.start);
        EXPECT_EQ(HearLeft(0.01), one.value) << one.start;
        EXPECT_EQ(sound().Position(playback), one.position);
        sound().Stop(playback, StopMode::Immediately);
        Hear(0.01);
    }
    const PlaybackId beyond = source.Play("test", 1, 1000);
    EXPECT_EQ(sound().Status(beyond), PlaybackStatus::Removed);
}

TEST_F(SoundTest, ReleaseFadesEvenlyAndACutIsOverAtOnce) {
    const PlaybackId released = source.Play("test", 0);
    Hear(0.016);
    sound().Stop(released, StopMode::WithRelease);
    const auto fading = Hear(0.048);
    EXPECT_NEAR(fading[1200].left, 0.25f, 0.001f);
    EXPECT_TRUE(std::ranges::is_sorted(fading, std::greater(), &StereoSample::left));
    EXPECT_EQ(sound().Status(released), PlaybackStatus::Playing);
    EXPECT_EQ(HearLeft(0.016), 0);
    EXPECT_EQ(sound().Status(released), PlaybackStatus::Removed);

    const PlaybackId cut = source.Play("test", 0);
    Hear(0.016);
    sound().Stop(cut, StopMode::Immediately);
    EXPECT_EQ(sound().Status(cut), PlaybackStatus::Removed);
    EXPECT_EQ(Hear(0.016)[256].left, 0);
}

TEST_F(SoundTest, PausedSoundGoesOnWhereItWas) {
    const PlaybackId playback = source.Play("test", 1);
    Hear(0.02);
    source.PauseAll(true);
    Hear(0.02);
    const std::int64_t position = sound().Position(playback);
    EXPECT_EQ(HearLeft(0.5), 0);
    EXPECT_EQ(sound().Position(playback), position);
    EXPECT_EQ(sound().Status(playback), PlaybackStatus::Playing);
    source.PauseAll(false);
    EXPECT_EQ(HearLeft(0.02), 0.5f);
    EXPECT_EQ(sound().Position(playback), position + 20);

    source.PauseAll(true);
    Hear(0.02);
    sound().Stop(playback, StopMode::WithRelease);
    Hear(0.02);
    EXPECT_EQ(sound().Status(playback), PlaybackStatus::Removed) << "a paused sound needs no time to fade";
}

TEST_F(SoundTest, CurvesFollowControlsByNameAndNumber) {
    const PlaybackId playback = source.Play("test", 2);
    EXPECT_EQ(HearLeft(0.01), 0.5f) << "controls that were never set change nothing";
    source.settings.SetControl("power", 0.5f);
    EXPECT_EQ(HearLeft(0.01), 0.5f) << "not before the update";
    sound().Update(playback, source.settings);
    EXPECT_EQ(HearLeft(0.01), 0.25f);
    source.settings.SetControl(2, 1);
    source.settings.SetControl("side", 1);
    source.UpdateAll();
    EXPECT_EQ(HearLeft(0.01), 0);
    EXPECT_EQ(HearRight(0.01), 0.5f);
}

TEST_F(SoundTest, SelectorChoosesTheTracks) {
    for (const auto& [label, sum] : std::map<std::string, float>{{"", 0.625f}, {"Large", 0.375f}, {"Giant", 0.125f}}) {
        if (!label.empty())
            source.settings.selectors["Size"] = label;
        source.Play("test", 3);
        EXPECT_EQ(HearLeft(0.01), sum) << label;
        Hear(0.2);
    }
}

TEST_F(SoundTest, CategoryVolumeAppliesToSoundsThatPlay) {
    source.Play("test", 1);
    source.Play("test", 0);
    EXPECT_GT(HearLeft(0.01), 0.75f);
    sound().SetCategoryVolume("BGM", 0.5f);
    EXPECT_EQ(HearLeft(0.01), 0.75f);
    EXPECT_EQ(sound().Sounding().at(0).loudness, 0.5f);
    sound().SetCategoryVolume("SE", 0);
    EXPECT_EQ(HearLeft(0.01), 0.25f);
}

TEST_F(SoundTest, ManySoundsAtOnceAreNotCutOff) {
    float before = 0;
    for (int count = 1; count <= 3; count++) {
        source.Play("test", 0);
        const float heard = HearLeft(0.01);
        EXPECT_GT(heard, before);
        EXPECT_LT(heard, 1);
        before = heard;
    }
}

TEST_F(SoundTest, BusSendsAnEchoBack) {
    source.settings.busSendLevels[3] = 0.5f;
    source.Play("test", 0);
    Hear(0.2);
    EXPECT_EQ(HearLeft(0.1), 0.25f);
    Hear(0.1);
    EXPECT_EQ(HearLeft(0.1), 0.125f);
}

TEST_F(SoundTest, RemovedSheetAndDestroyedSourceEndTheirSounds) {
    source.Play("test", 1);
    sound().RemoveCueSheet("test");
    EXPECT_TRUE(sound().Sounding().empty());
    EXPECT_EQ(source.Play("test", 1), Sound::NO_PLAYBACK);

    sound().AddCueSheet("test", "test", "bank");
    source.Play("test", 1);
    engine.GetApplication().GetObjects().Destroy(source.GetGameObject());
    Hear(0.1);
    EXPECT_TRUE(sound().Sounding().empty());
}

TEST_F(SoundTest, WhatCantBeReadIsLoggedAndSilent) {
    sound().AddCueSheet("missing", "missing", "");
    sound().AddCueSheet("outside", "../test", "");
    sound().AddCueSheet("no sheet", "bank", "");
    for (const char* name : {"missing", "outside", "no sheet"})
        EXPECT_FALSE(sound().HasCueSheet(name)) << name;
    EXPECT_EQ(engine.Log().size(), 3U);

    sound().AddCueSheet("bankless", "test", "");
    EXPECT_EQ(source.Play("bankless", 0), Sound::NO_PLAYBACK);
    for (const int cue : {10, 11, 12, 99})
        EXPECT_EQ(source.Play("test", cue), Sound::NO_PLAYBACK) << cue;
    EXPECT_EQ(engine.Log().size(), 8U);
}

TEST_F(SoundTest, RecordingOfAnotherRateKeepsItsLength) {
    Content content;
    const std::string sheet = R"({"waves": {"all": {}}, "cues": [{"wave": "all"}]})";
    content.Add("sound/slow", sheet + '\0' + WaveFileOfSteps({0.5f, 0.25f}, 2205, 22050));
    Sound slow(content);
    slow.AddCueSheet("slow", "slow", "");
    slow.Start("slow", 0, {}, 0);
    slow.Step(0.25);
    EXPECT_EQ(slow.Heard()[4700].left, 0.5f);
    EXPECT_EQ(slow.Heard()[4900].left, 0.25f);
    EXPECT_EQ(slow.Heard()[9599].left, 0.25f);
    EXPECT_EQ(slow.Heard()[9600].left, 0);
}

TEST(Tune, PlaysItsNotes) {
    const Tune tune{.notes = "a4 - a5 .", .beat = 0.5f};
    const std::shared_ptr<Wave> wave = tune.Play();
    ASSERT_EQ(wave->Length(), 96000);
    wave->ReadTo(1000); // the joints of the pieces must not be heard
    const std::span samples(wave->ReadTo(96000), 96000);
    const auto risesIn = [&samples](std::size_t begin, std::size_t end) {
        int count = 0;
        for (std::size_t i = begin + 1; i < end; i++)
            count += samples[i - 1] < 0 && samples[i] >= 0;
        return count;
    };
    EXPECT_NEAR(risesIn(0, 48000), 440, 2);
    EXPECT_NEAR(risesIn(48000, 72000), 440, 2);
    EXPECT_TRUE(std::ranges::all_of(samples.subspan(72000), [](int sample) { return sample == 0; }));
}

}
