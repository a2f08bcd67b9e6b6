#include "assets/data/BattleCharacterData.hpp"
#include "battle/sound/BattleCueSheetManager.hpp"
#include "engine/core/Content.hpp"
#include "engine/sound/Sound.hpp"
#include "figures/Look.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <regex>
#include <set>

namespace {

/// What is written to be heard. What isn't there stays silent, and nobody notices.
class SoundSheets : public testing::Test {
protected:
    std::map<int, std::string> Open(const std::string& sheet) {
        if (!sound.HasCueSheet(sheet))
            sound.AddCueSheet(sheet, sheet + ".acb", "");
        return sound.CuesOf(sheet);
    }

    const Content content{CONTENT_FOLDER};
    Sound sound{content};
};

TEST_F(SoundSheets, HaveWhatActionsAreHeardWith) {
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

}
