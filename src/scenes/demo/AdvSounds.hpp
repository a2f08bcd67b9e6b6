#pragma once

#include "assets/sound/SoundPlayer.hpp"
#include "engine/scenario/AdvSettings.hpp"

#include <map>

/// What is heard of a told scene. Its scenario calls sounds by their labels; they sound in groups, so that some can end
/// while others go on.
class AdvSounds : public Component {
public:
    static constexpr const char *VOICE = "Voice", *BGM = "Bgm", *SE = "Se", *AMBIENCE = "Ambience";

    Ref<SoundPlayer> player;
    FIELDS(player)

    std::vector<AdvSound> settings; // all that there are

    /// Nothing is heard, and nothing logged, when there is no such label.
    void Play(const std::string& group, const std::string& label, std::uint32_t customId = SoundPlayer::NO_CUSTOM_ID);
    /// In place of the cue of its label. A voice ends the other voices.
    PlaybackId Play(const std::string& group, const AdvSound& sound, bool isVoice,
                    std::uint32_t customId = SoundPlayer::NO_CUSTOM_ID);
    /// Of somebody, by the number of its cue.
    PlaybackId PlayVoice(const std::string& character, const std::string& cueId);

    // With the release of their cues
    void Stop(const std::string& group, const std::string& label);
    void StopGroup(const std::string& group);
    void StopCustomId(std::uint32_t customId) { player->StopSoundByCustomId(customId, false); }
    void StopAll();

    static bool IsPlaying(PlaybackId playback);
    bool IsPlaying(const std::string& group, const std::string& label) const;
    bool IsGroupPlaying(const std::string& group) const;

private:
    using Playbacks = std::vector<PlaybackId>; // of one label; some may be over

    void Stop(const Playbacks& playbacks);

    std::map<std::string, std::map<std::string, Playbacks>> groups;
};
