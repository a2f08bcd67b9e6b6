#pragma once

#include "battle/sound/BattleCueSheetManager.hpp"
#include "battle/sound/BattleSoundPlayer.hpp"
#include "orvel/KeyPayloads.hpp"

struct character_property_master;

/// The sounds of a character's actions, from the sheets that all characters share and from its own. Whoever shows the
/// character registers them; a sheet that isn't there is silent.
class CharacterSoundPlayer : public BattleSoundPlayer {
public:
    using CueSheetType = Orvel::Sound::CueSheetType;

    FIELDS_OF(BattleSoundPlayer)

    /// Its voice, and how heavy its steps are.
    void SetCharacter(const character_property_master& character);
    void SetCueSheet(CueSheetType type, std::string name) { cueSheets[type] = std::move(name); }

    // Where it is heard from, from 0, left, to 1; and how loud. Counts for what sounds already, too.
    void SetPanAisac(float value) { SetControl("pan_battle", value); }
    void SetVolumeAisac(float value) { SetControl("volume_battle", value); }

    /// It speaks. Whatever else it is heard with may ring on.
    bool IsPlayingUniqueVoice() const;
    int PlayCue(CueSheetType type, int cueId, std::uint32_t customId);
    /// What only this character is heard with, but for its voice.
    void StopUniqueSound();

private:
    void SetControl(const char* name, float value);

    std::map<CueSheetType, std::string> cueSheets{{CueSheetType::Common, BattleCueSheetManager::commonCueSheetName}};
};
