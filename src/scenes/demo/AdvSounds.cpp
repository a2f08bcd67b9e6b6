#include "scenes/demo/AdvSounds.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "engine/Application.hpp"
#include "engine/text/ParseNumber.hpp"

namespace {

constexpr std::size_t ECHO_BUS = 3;

}

void AdvSounds::Play(const std::string& group, const std::string& label, std::uint32_t customId) {
    if (const AdvSound* const sound = FindSetting(settings, label))
        Play(group, *sound, sound->type == AdvSound::Type::Voice, customId);
}

PlaybackId AdvSounds::Play(const std::string& group, const AdvSound& sound, bool isVoice, std::uint32_t customId) {
    player->Player()->settings.busSendLevels.at(ECHO_BUS) = sound.miasmaType > 0 ? 1.0f : 0.0f;
    const int slot = player->PlaySound(sound.cueSheet, sound.cueId, isVoice, customId);
    Playbacks& playbacks = groups[group][sound.label];
    std::erase_if(playbacks, [](PlaybackId playback) { return !IsPlaying(playback); });
    return playbacks.emplace_back(player->PlaybackAt(slot));
}

PlaybackId AdvSounds::PlayVoice(const std::string& character, const std::string& cueId) {
    return Play(VOICE, {.label = character, .cueSheet = VoiceSheetOf(character), .cueId = ParseNumber<int>(cueId)},
                true);
}

void AdvSounds::Stop(const Playbacks& playbacks) {
    for (const PlaybackId id : playbacks) // a slot may hold another sound by now
        if (id != Sound::NO_PLAYBACK)
            player->StopSound([id](const SoundPlayer::Playback& playback) { return playback.atomExPlayback == id; },
                              false);
}

void AdvSounds::Stop(const std::string& group, const std::string& label) {
    if (const auto playbacks = groups[group].extract(label))
        Stop(playbacks.mapped());
}

void AdvSounds::StopGroup(const std::string& group) {
    if (const auto labels = groups.extract(group))
        for (const auto& [label, playbacks] : labels.mapped())
            Stop(playbacks);
}

void AdvSounds::StopAll() {
    player->StopSoundAll(false);
    groups.clear();
}

bool AdvSounds::IsPlaying(PlaybackId playback) {
    return Application::Current().GetSound().Status(playback) != PlaybackStatus::Removed;
}

bool AdvSounds::IsPlaying(const std::string& group, const std::string& label) const {
    const auto labels = groups.find(group);
    if (labels == groups.end())
        return false;
    const auto playbacks = labels->second.find(label);
    return playbacks != labels->second.end() &&
           std::ranges::any_of(playbacks->second, [](PlaybackId id) { return IsPlaying(id); });
}

bool AdvSounds::IsGroupPlaying(const std::string& group) const {
    const auto labels = groups.find(group);
    return labels != groups.end() && std::ranges::any_of(labels->second, [](const auto& label) {
               return std::ranges::any_of(label.second, [](PlaybackId id) { return IsPlaying(id); });
           });
}
