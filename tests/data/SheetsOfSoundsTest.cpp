#include "assets/data/BattleCharacterData.hpp"
#include "assets/holders/StoryDemoHolder.hpp"
#include "battle/sound/BattleCueSheetManager.hpp"
#include "engine/files/Content.hpp"
#include "engine/records/Records.hpp"
#include "engine/sound/Sound.hpp"
#include "figures/Look.hpp"
#include "figures/places/StageLook.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <regex>
#include <set>

namespace {

/// What is written to be heard. What isn't there stays silent, and nobody notices.
class SheetsOfSounds : public testing::Test {
protected:
    std::map<int, std::string> Open(const std::string& sheet) {
        if (!sound.HasCueSheet(sheet))
            sound.AddCueSheet(sheet, sheet + ".acb", "");
        return sound.CuesOf(sheet);
    }

    /// Of its first seconds, from 0 to 1.
    float Loudness(const std::string& sheet, int cue, double seconds) {
        constexpr double FRAME = 0.1;
        Open(sheet);
        const PlaybackId playback = sound.Start(sheet, cue, {}, 0);
        float power = 0;
        for (double time = 0; time < seconds; time += FRAME) {
            sound.Step(FRAME);
            for (const StereoSample& sample : sound.Heard())
                power += sample.left * sample.left + sample.right * sample.right;
        }
        sound.Stop(playback, StopMode::Immediately);
        sound.Step(FRAME);
        return std::sqrt(power / float(2 * seconds * MIX_RATE));
    }

    const Content content{CONTENT_FOLDER};
    Sound sound{content};
};

TEST_F(SheetsOfSounds, HaveWhatActionsAreHeardWith) {
    std::map<std::string, std::set<std::string>> sheets{{"", {BattleCueSheetManager::commonCueSheetName}}};
    for (const std::string& character : content.NamesIn("characters")) {
        sheets["UniqueSound"].insert("se_" + Look::Read(content, character).weapon);
        sheets["UniqueVoice"].insert(VoiceSheetOf(character));
    }
    const std::regex cues(R"re("Sound": \{(?:"cueSheetType": "(\w+)", )?"cueId": (\d+)|"damageSeCueId": (\d+))re");
    for (const std::string& path : content.PathsIn("data/action/")) {
        const std::string actions = content.Read(path);
        for (std::sregex_iterator cue(actions.begin(), actions.end(), cues), end; cue != end; ++cue)
            for (const std::string& sheet : sheets.at((*cue)[3].matched ? "UniqueSound" : cue->str(1)))
                EXPECT_TRUE(Open(sheet).contains(std::stoi(cue->str(2) + cue->str(3)))) << path << ", " << sheet;
    }
}

TEST_F(SheetsOfSounds, HaveEffectsThatAreHeardBesideEachOther) {
    constexpr double SECONDS = 0.3;
    for (const std::string& name : content.NamesIn("sound"))
        if (name.starts_with("se_"))
            for (const auto& [id, cue] : Open(name)) {
                const float loudness = Loudness(name, id, SECONDS);
                EXPECT_TRUE(0.015f < loudness && loudness < 0.2f) << name << ", " << cue << ": " << loudness;
            }
}

TEST_F(SheetsOfSounds, LetEachPlaceBeHeardBeneathItsMusic) {
    constexpr double SECONDS = 5;
    const auto told = FromJsonText<StoryDemoMasterData>(content.Read("data/demo/master.json"));
    std::map<std::string, float> music;
    for (const std::string& stage : content.NamesIn("stages")) {
        const auto look = FromJsonText<StageLook>(content.Read("stages/" + stage + ".json"));
        if (!music.contains(look.music))
            music[look.music] = Loudness(look.music, 0, SECONDS);
        const float share = Loudness(look.sound, 0, SECONDS) / music[look.music];
        EXPECT_TRUE(0.05f < share && share < 0.3f) << stage << ": " << share;
        const AdvSound* const inTales = FindSetting(told.sounds, "BGS-" + stage);
        EXPECT_TRUE(inTales && inTales->cueSheet == look.sound) << stage;
    }
}

}
