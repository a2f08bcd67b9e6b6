#include "engine/sound/Sound.hpp"
#include "engine/core/Objects.hpp"
#include "engine/sound/CueSource.hpp"
#include "support/engine/TestEngine.hpp"
#include "support/engine/WaveFile.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

// The recordings are steps of 100 ms: 0.5, 0.25 and 0.125.
constexpr const char* SHEET = R"({
    "controls": {"power": 2},
    "selectors": {"Size": "Small"},
    "waves": {
        "half": {"begin": 0, "length": 4800}, "quarter": {"begin": 4800, "length": 4800}, "eighth": {"begin": 9600},
        "wrong note": {"tune": {"parts": [{"notes": ["c4 h4"]}]}}, "beyond": {"begin": 99999999},
        "no player": {"tune": {"parts": [{"instrument": "nobody", "notes": ["c4"]}]}},
        "no beat": {"tune": {"beat": 0, "parts": [{"notes": ["c4"]}]}},
        "round": {"tune": {"beat": 0.05, "parts": [{"instrument": "gong", "notes": [". c4"]}]}}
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
        {"id": 4, "blocks": [{"tracks": [{"wave": "round"}], "repeats": true}]},
        {"id": 5, "wave": "round"},
        {"id": 6, "blocks": [{"tracks": [{"wave": "half"}], "repeats": true, "bar": 0.02}, {"tracks": [{"wave": "quarter"}]}]},
        {"id": 7, "blocks": [{"tracks": [{"wave": "half"}, {"wave": "quarter"}], "takesTurns": true}]},
        {"id": 8, "blocks": [{"tracks": [{"wave": "half"}]}, {"tracks": [{"wave": "quarter"}], "repeats": true, "next": 0}]},
        {"id": 9, "blocks": [{"tracks": [{"wave": "half"}], "next": 77}]},
        {"id": 10, "wave": "wrong note"}, {"id": 11, "wave": "beyond"}, {"id": 12, "wave": "nowhere"},
        {"id": 13, "wave": "no player"}, {"id": 14, "wave": "no beat"}
    ]
})";

class SoundTest : public testing::Test {
protected:
    static Content Files() {
        Content content;
        content.Add("sound/test", SHEET);
        content.Add("sound/bank", WaveFileOfSteps({0.5f, 0.25f, 0.125f}, 4800));
        content.Add("sound/instruments.json", R"({"gong": {"fade": 9, "release": 0.2}})");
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

TEST_F(SoundTest, BlockSaysWhichFollows) {
    const PlaybackId music = source.Play("test", 8);
    EXPECT_EQ(HearLeft(0.15), 0.25f);
    EXPECT_EQ(HearLeft(0.1), 0.5f);
    EXPECT_EQ(sound().Position(music), 50);
    const PlaybackId missing = source.Play("test", 9);
    Hear(0.15);
    EXPECT_EQ(sound().Status(missing), PlaybackStatus::Removed);
}

TEST_F(SoundTest, AnotherBlockTakesOverAfterABar) {
    const PlaybackId music = source.Play("test", 6);
    sound().SetNextBlock(music, 0);
    EXPECT_EQ(HearLeft(0.13), 0.5f);
    EXPECT_EQ(sound().Position(music), 30) << "the same one goes on";
    sound().SetNextBlock(music, 1);
    const auto heard = Hear(0.1);
    EXPECT_EQ(heard[479].left, 0.5f);
    EXPECT_GT(heard[480].left, 0.7f) << "the one before fades";
    EXPECT_EQ(heard[480 + 2400].left, 0.25f);
    Hear(0.02);
    EXPECT_EQ(sound().Status(music), PlaybackStatus::Removed);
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

TEST_F(SoundTest, TracksTakeTurns) {
    for (const float heard : {0.5f, 0.25f, 0.5f}) {
        source.Play("test", 7);
        EXPECT_EQ(HearLeft(0.01), heard);
        Hear(0.1);
    }
    source.Play("test", 7, 50);
    EXPECT_EQ(HearLeft(0.01), 0.5f) << "what goes on stays the same";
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
    sound().Mute("BGM");
    EXPECT_EQ(HearLeft(0.01), 0);
    sound().SetCategoryVolume("SE", 1);
    EXPECT_EQ(HearLeft(0.01), 0.5f) << "it went on unheard";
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

TEST_F(SoundTest, RemovedSheetAndDestroyedSourceLetTheirSoundsFade) {
    const auto fades = [this] {
        const float heard = HearLeft(0.05);
        EXPECT_GT(heard, 0);
        EXPECT_LT(heard, 0.5f);
        Hear(0.05);
        return sound().Sounding().empty();
    };
    source.Play("test", 1);
    Hear(0.01);
    sound().RemoveCueSheet("test");
    EXPECT_TRUE(fades());
    EXPECT_EQ(source.Play("test", 1), Sound::NO_PLAYBACK);

    sound().AddCueSheet("test", "test", "bank");
    source.Play("test", 1);
    Hear(0.01);
    engine.GetApplication().GetObjects().Destroy(source.GetGameObject());
    EXPECT_TRUE(fades());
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
    for (const int cue : {10, 11, 12, 13, 14, 99})
        EXPECT_EQ(source.Play("test", cue), Sound::NO_PLAYBACK) << cue;
    EXPECT_EQ(engine.Log().size(), 10U);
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

TEST_F(SoundTest, TuneRingsIntoItsNextRoundAndAfterItsEnd) {
    const auto loudest = [](std::span<const StereoSample> heard) {
        return std::ranges::max(heard, {}, &StereoSample::left).left;
    };
    source.Play("test", 4);
    EXPECT_EQ(loudest(Hear(0.05)), 0);
    EXPECT_GT(loudest(Hear(0.05)), 0.2f);
    EXPECT_GT(loudest(Hear(0.05)), 0.15f) << "what was silent at first";
    sound().RemoveCueSheet("test");
    Hear(0.1);

    sound().AddCueSheet("test", "test", "bank");
    const PlaybackId once = source.Play("test", 5);
    Hear(0.1);
    EXPECT_GT(loudest(Hear(0.1)), 0.15f);
    EXPECT_EQ(sound().Status(once), PlaybackStatus::Playing);
    Hear(2);
    EXPECT_EQ(sound().Status(once), PlaybackStatus::Removed);
}

class TuneTest : public testing::Test {
protected:
    /// Plays the notes to half-second beats.
    void Play(const std::string& notes, const Instrument& instrument = {}) {
        const Tune tune{.beat = 0.5f, .parts = {{.instrument = "it", .notes = {notes}}}};
        wave = tune.Play({{"it", instrument}});
        wave->ReadTo(1000); // the joints of the pieces must not be heard
        samples = std::span(wave->ReadTo(wave->Length()), static_cast<std::size_t>(wave->Length() * 2));
    }

    int Sample(double second) const { return samples[2 * static_cast<std::size_t>(second * MIX_RATE)]; }

    /// How often the left side swings in a second.
    double Pitch(double from, double to) const {
        int rises = 0;
        for (std::size_t i = static_cast<std::size_t>(from * MIX_RATE) + 1; i < static_cast<std::size_t>(to * MIX_RATE);
             i++)
            rises += samples[2 * i - 2] < 0 && samples[2 * i] >= 0;
        return rises / (to - from);
    }

    int Loudest(double from, double to) const {
        int loudest = 0;
        for (auto i = static_cast<std::size_t>(from * MIX_RATE); i < static_cast<std::size_t>(to * MIX_RATE); i++)
            loudest = std::max<int>(loudest, std::abs(samples[2 * i]));
        return loudest;
    }

    std::shared_ptr<Wave> wave;
    std::span<const std::int16_t> samples;
};

TEST_F(TuneTest, PlaysItsNotes) {
    Play("a4 - a5,a4 .,a3 a4~a5 - .");
    ASSERT_EQ(wave->Length(), 7 * MIX_RATE / 2);
    EXPECT_NEAR(Pitch(0, 1), 440, 2);
    EXPECT_NEAR(Pitch(1.05, 1.25), 880, 6);
    EXPECT_NEAR(Pitch(1.3, 1.5), 440, 6);
    EXPECT_LT(Loudest(1.65, 1.75), 10);
    EXPECT_NEAR(Pitch(1.8, 2), 220, 6);
    EXPECT_NEAR(Pitch(2.45, 2.55), 440 * std::sqrt(2), 15) << "half-way up";
    EXPECT_LT(Loudest(3.2, 3.5), 10);
}

TEST_F(TuneTest, InstrumentShapesItsNotes) {
    Play("a4 - - .", {.attack = 0.5f, .fade = 9, .release = 0.05f});
    EXPECT_NEAR(Loudest(0.2, 0.25), Loudest(1, 1.05) / 2, 500);
    EXPECT_GT(Loudest(1.55, 1.6), 500);

    Play("a4 - - .", {.tones = {1, 1, 1, 1}, .bright = 20, .dull = 0.5f, .fade = 1});
    EXPECT_GT(Loudest(0.02, 0.1), 4 * Loudest(1.3, 1.4)) << "the overtones go first";

    for (const char* note : {"a2 - - .", "a3 - - ."}) {
        Play(note, {.mouth = {880, 880, 880}});
        EXPECT_NEAR(Pitch(1, 1.2), 880, 15) << "a mouth rings the same at every note";
    }

    Play("a4 - - .", {.noise = 0.2f, .focus = 20, .vibrato = 1, .detune = 0.2f});
    EXPECT_NEAR(Pitch(0, 1.5), 440, 15);
}

}
