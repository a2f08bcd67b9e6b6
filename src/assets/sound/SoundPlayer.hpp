#pragma once

#include "engine/sound/CueSource.hpp"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

/// Plays the game's music, effects and voices. Callers hold the index of a slot; -1 is none, and indices that are not
/// valid are ignored. To stop "immediately" cuts a sound, else it ends with the release of its cue.
class SoundPlayer : public Component {
public:
    static constexpr int playbackListSize = 1024;
    static constexpr std::uint32_t NO_CUSTOM_ID = 0xFFFFFFFF;

    /// A slot. It is free without a cue, and taken from the start of one until the clean-up after its end.
    class Playback {
    public:
        explicit Playback(SoundPlayer& player) : playerRef(&player) {}

        std::string cueSheetName;
        int cueId = -1;
        bool isVoice = false;
        PlaybackId atomExPlayback = Sound::NO_PLAYBACK; // the last one that was started here
        std::uint32_t customId = NO_CUSTOM_ID;
        std::int64_t stoppedPos = -1; // where it was paused, in milliseconds
        Ref<SoundPlayer> playerRef;

        bool IsFree() const { return cueId == -1; }
        bool IsPlaying() const;

        void Play(std::string newSheetName, int newCueId, bool newIsVoice, std::uint32_t newCustomId,
                  std::int64_t startPosition);
        void Stop(bool immediately);
        /// Keeps the slot and the position for Resume.
        void Pause(bool immediately);
        void Resume();
        /// Frees the slot, unless its sound is still heard or paused.
        void TryClear();
    };
    using Predicate = std::function<bool(const Playback&)>;

    FIELDS(cueSource, SysCueSheetName)

    Maybe<CueSource> cueSource;
    std::string SysCueSheetName = "se_system";

    void MadeUp();
    void Awake() override;
    void Start() override;
    void OnApplicationPause(bool isPaused) override { ProcessApplicationPause(isPaused); }
    virtual void ProcessApplicationPause(bool isPause);

    /// In the lowest free slot; -1 when all are taken. A voice ends the player's other voices.
    virtual int PlaySound(const std::string& cueSheetName, int cueId, bool isVoice = false,
                          std::uint32_t customId = NO_CUSTOM_ID, bool androidUseLowLatencyVoicePool = false);
    int PlaySystemSound(int cueId, std::uint32_t customId = NO_CUSTOM_ID);
    void SetNextBlockIndex(int playbackIndex, int nextBlockIndex);
    /// A sound that plays takes over what was set on the player since.
    void UpdateSoundByPlaybackIndex(int playbackIndex);

    /// Absent without a source. Its settings count for the cues started next.
    const Ref<CueSource>& Player() const { return cueSource; }

    void StopSound(int playbackIndex, bool immediately);
    void StopSound(const Predicate& predicate, bool immediately);
    void StopSoundByPlaybackIndex(int playbackIndex, bool immediately) { StopSound(playbackIndex, immediately); }
    void StopSoundByCueId(int cueId, bool immediately);
    void StopSoundByCustomId(std::uint32_t customId, bool immediately);
    void StopSoundByCueSheetName(const std::string& cueSheetName, bool immediately);
    void StopSoundAll(bool immediately);

    /// All sounds at once. They stay in their slots as playing.
    void PauseSound();
    void ResumeSound();
    void PauseSound(int playbackIndex, bool immediately);
    void PauseSound(const Predicate& predicate, bool immediately);
    void PauseSoundByPlaybackIndex(int playbackIndex, bool immediately) { PauseSound(playbackIndex, immediately); }
    void ResumeSound(int playbackIndex);
    void ResumeSound(const Predicate& predicate);
    void ResumeSoundByPlaybackIndex(int playbackIndex) { ResumeSound(playbackIndex); }

    /// What sounds in a slot now. Unlike the slot it is never used again.
    PlaybackId PlaybackAt(int playbackIndex) const;
    bool IsPlaying(int playbackIndex) const;
    bool IsPlaying(const std::string& cueSheetName) const;
    bool IsPlayingAnything() const;
    std::vector<Playback*> FindPlayback(const Predicate& predicate);
    std::vector<Playback*> FindPlayback(PlaybackId atomExPlaybackId);

private:
    const Playback* At(int playbackIndex) const;
    Playback* At(int playbackIndex);
    Routine HandleCleanUp();

    std::vector<Playback> playbacks; // made by Start
};
