#include "assets/sound/SoundPlayer.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/MoviePlayerWrapper.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/Records.hpp"
#include "engine/sound/CueSheet.hpp"
#include "engine/sound/Sound.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"
#include "support/engine/WaveFile.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

namespace {

constexpr int EFFECT = 0, MUSIC = 1; // of 100 ms, and without end

class SoundPlayerTest : public testing::Test {
protected:
    static Content Files() {
        Content content(CONTENT_FOLDER);
        content.Add("sound/Buildin/test.acb", R"({"waves": {"all": {}}, "cues": [
            {"id": 0, "wave": "all"},
            {"id": 1, "release": 0.5, "blocks": [{"tracks": [{"wave": "all"}], "repeats": true},
                                                 {"tracks": [{"wave": "all"}], "repeats": true}]}]})");
        content.Add("sound/Buildin/test_awb.awb", WaveFileOfSteps({0.1f}, 4800));
        return content;
    }

    SoundPlayerTest() : engine({}, Files()) {
        GameObject& object = engine.AddObject("player");
        object.Add<CueSource>();
        player = &object.Add<SoundPlayer>();
        CueSheetWrapper::RegisterCueSheet("test", "", "a bank", true);
        engine.Run(1);
    }

    Sound& sound() { return engine.GetApplication().GetSound(); }
    std::size_t SoundCount() { return sound().Sounding().size(); }

    TestEngine engine;
    Ref<SoundPlayer> player;
};

TEST_F(SoundPlayerTest, TakesTheLowestSlotThatTheCleanUpHasFreed) {
    EXPECT_EQ(player->PlaySound("test", EFFECT), 0);
    EXPECT_EQ(player->PlaySound("test", MUSIC), 1);
    engine.RunSeconds(1);
    EXPECT_FALSE(player->IsPlaying(0));
    EXPECT_EQ(player->PlaySound("test", EFFECT), 2) << "slot 0 is not cleaned up yet";
    engine.RunSeconds(5);
    EXPECT_EQ(player->PlaySound("test", EFFECT), 0);
}

TEST_F(SoundPlayerTest, RefusesWhenAllSlotsAreTaken) {
    for (int slot = 0; slot < SoundPlayer::playbackListSize; slot++)
        ASSERT_EQ(player->PlaySound("test", EFFECT), slot);
    EXPECT_EQ(player->PlaySound("test", EFFECT), -1);
    player->StopSound(-1, true);
    EXPECT_EQ(SoundCount(), 1024U);
    player->StopSound(700, true);
    EXPECT_EQ(player->PlaySound("test", EFFECT), 700);
}

TEST_F(SoundPlayerTest, UnknownSheetPlaysNothingAndTakesNoSlot) {
    for (const char* sheet : {"", "unknown"})
        EXPECT_EQ(player->PlaySound(sheet, EFFECT), 0);
    EXPECT_FALSE(player->IsPlayingAnything());
}

TEST_F(SoundPlayerTest, OneVoiceAtATime) {
    const int effect = player->PlaySound("test", MUSIC);
    const int first = player->PlaySound("test", MUSIC, true);
    const int second = player->PlaySound("test", MUSIC, true);
    EXPECT_FALSE(player->IsPlaying(first));
    EXPECT_TRUE(player->IsPlaying(second));
    EXPECT_TRUE(player->IsPlaying(effect));

    player->PauseSound(second, true);
    player->ResumeSound(second);
    EXPECT_TRUE(player->IsPlaying(second)) << "a voice does not end itself";
    EXPECT_EQ(SoundCount(), 2U);
}

TEST_F(SoundPlayerTest, ResumesInTheSameSlotFromWhereItWasPaused) {
    const int music = player->PlaySound("test", MUSIC, false, 7);
    player->SetNextBlockIndex(music, 1);
    engine.RunSeconds(0.15);
    player->PauseSound(music, true);
    player->PauseSound(music, true);
    engine.RunSeconds(11);
    EXPECT_EQ(player->PlaySound("test", EFFECT), 1) << "a paused slot is never cleaned up";
    engine.RunSeconds(1);

    player->ResumeSound(music);
    ASSERT_EQ(SoundCount(), 1U);
    EXPECT_NEAR(static_cast<double>(sound().Sounding()[0].position), 150, 2);
    EXPECT_EQ(sound().Sounding()[0].block, 1);
    player->ResumeSound(music);
    EXPECT_EQ(SoundCount(), 1U) << "it was not paused";
    player->StopSoundByCustomId(7, true);
    EXPECT_FALSE(player->IsPlayingAnything());
}

TEST_F(SoundPlayerTest, StoppingAPausedSoundFreesItsSlot) {
    const int music = player->PlaySound("test", MUSIC);
    player->PauseSound(music, true);
    player->StopSound(music, false);
    player->ResumeSound(music);
    EXPECT_FALSE(player->IsPlayingAnything());
    EXPECT_EQ(player->PlaySound("test", MUSIC), music);
}

TEST_F(SoundPlayerTest, StopsExactlyWhatMatches) {
    CueSheetWrapper::RegisterCueSheet("bgm_home", "", "", true);
    const int byId = player->PlaySound("test", MUSIC, false, 7);
    const int other = player->PlaySound("test", MUSIC, false, 8);
    const int home = player->PlaySound("bgm_home", 0);
    player->StopSoundByCustomId(7, false);
    EXPECT_TRUE(player->IsPlaying(byId)) << "it still fades";
    engine.RunSeconds(0.6);
    EXPECT_FALSE(player->IsPlaying(byId));
    EXPECT_TRUE(player->IsPlaying(other));
    player->StopSoundByCueSheetName("test", true);
    EXPECT_FALSE(player->IsPlaying("test"));
    EXPECT_TRUE(player->IsPlaying("bgm_home"));
    player->StopSoundByCueId(0, true);
    EXPECT_FALSE(player->IsPlaying(home));
}

TEST_F(SoundPlayerTest, SoundsRestWhileTheAppIsInTheBackground) {
    player->PlaySound("test", EFFECT);
    engine.GetApplication().Pause(true);
    engine.RunSeconds(1);
    EXPECT_TRUE(player->IsPlayingAnything());
    engine.GetApplication().Pause(false);
    engine.RunSeconds(0.2);
    EXPECT_FALSE(player->IsPlayingAnything());
}

TEST_F(SoundPlayerTest, RegistersASheetOnce) {
    CueSheetWrapper::RegisterCueSheet("test", "/nowhere", "", false);
    EXPECT_TRUE(engine.Log().empty()) << "the second one is not even read";
    CueSheetWrapper::UnregisterCueSheet("test");
    EXPECT_FALSE(sound().HasCueSheet("test"));
}

struct Cues {
    std::vector<Cue> cues;
    FIELDS(cues)
};

TEST_F(SoundPlayerTest, EverySoundOfTheGameCanBeHeard) {
    const Content& content = engine.GetApplication().GetScenes().GetContent();
    const std::filesystem::path folder = std::filesystem::path(CONTENT_FOLDER) / "sound";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        const std::filesystem::path& path = entry.path();
        if (path.extension() != ".acb")
            continue;
        const std::string sheet = path.stem();
        CueSheetWrapper::RegisterCueSheet(sheet, path, "", false);
        const std::string file = content.Read("sound/" + path.lexically_relative(folder).string());
        for (const Cue& cue : FromJsonText<Cues>(file).cues) {
            EXPECT_TRUE(cue.blocks.empty() || !cue.blocks.back().next || cue.blocks.back().repeats)
                << sheet << " falls silent in an app that doesn't know `next`";
            player->PlaySound(sheet, cue.id);
            float loudest = 0;
            for (int frame = 0; frame < 30; frame++) {
                engine.Run(1);
                for (const StereoSample& sample : sound().Heard())
                    loudest = std::max({loudest, sample.left, sample.right});
            }
            const float quietest = sheet.starts_with("bgs_") ? 0.01f : 0.03f; // places lie beneath all else
            EXPECT_GT(loudest, quietest) << sheet << " " << cue.id;
            EXPECT_LT(loudest, 0.8f) << sheet << " " << cue.id << " is distorted";
            player->StopSoundAll(true);
            engine.Run(1);
        }
    }
    EXPECT_TRUE(engine.Log().empty());
}

TEST_F(SoundPlayerTest, MoviePathIsSetOnlyWhenThereIsOne) {
    const Ref<MoviePlayer> movie = &player->GetGameObject().Add<MoviePlayer>();
    MoviePlayerWrapper::SetMoviePath(movie, "opening");
    MoviePlayerWrapper::SetMoviePath(movie, "");
    MoviePlayerWrapper::SetMoviePath(nullptr, "other");
    EXPECT_EQ(movie->moviePath, "opening");
}

}
