#include "battle/action/CharacterSoundPlayer.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "data/master/CharacterGroup.hpp"

void CharacterSoundPlayer::SetCharacter(const character_property_master& character) {
    SetCueSheet(CueSheetType::UniqueVoice, VoiceSheetOf(character.character_asset_name));
    constexpr int MEDIUM = 2;
    const int size = character.character_size;
    if (cueSource)
        cueSource->settings.selectors["Size"] = size < MEDIUM ? "Small" : size > MEDIUM ? "Large" : "Medium";
}

void CharacterSoundPlayer::SetControl(const char* name, float value) {
    if (!cueSource)
        return;
    cueSource->settings.SetControl(name, value);
    cueSource->UpdateAll();
}

int CharacterSoundPlayer::PlayCue(CueSheetType type, int cueId, std::uint32_t customId) {
    using enum Orvel::Sound::CueSheetType;
    if (type == System)
        return PlaySystemSound(cueId, customId);
    const bool isVoice = type == UniqueVoice || type == SpecialVoice || type == ExtraVoice || type == UltimateVoice;
    const auto sheet = cueSheets.find(type);
    return sheet == cueSheets.end() ? -1 : PlaySound(sheet->second, cueId, isVoice, customId);
}

bool CharacterSoundPlayer::IsPlayingUniqueVoice() const {
    const auto voice = cueSheets.find(CueSheetType::UniqueVoice);
    return voice != cueSheets.end() && IsPlaying(voice->second);
}

void CharacterSoundPlayer::StopUniqueSound() {
    if (const auto sheet = cueSheets.find(CueSheetType::UniqueSound); sheet != cueSheets.end())
        StopSoundByCueSheetName(sheet->second, false);
}
