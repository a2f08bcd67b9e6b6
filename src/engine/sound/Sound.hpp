#pragma once

#include "engine/sound/CueSheet.hpp"
#include "engine/sound/Mixer.hpp"
#include "engine/sound/SoundDevice.hpp"

class Content;

enum class PlaybackStatus { Playing, Removed };

/// With the release of its cue, or at once.
enum class StopMode { WithRelease, Immediately };

/// A cue that sounds, for those who ask.
struct SoundingCue {
    PlaybackId id;
    std::string cueSheetName;
    int cueId;
    std::int64_t position; // in milliseconds, as `Sound::Position`
    int block;
    float loudness; // with curves, category and fades; 1 is the wave as it is
    float peak;     // of what was heard last: it follows the wave, as a mouth does
    bool isPaused;
};

/// Everything that is heard. Sounds are cues, named by their sheet and number; components play them through a
/// CueSource. Without a sound device they run on the frame clock. An operation on a playback that is over does nothing.
class Sound {
public:
    static constexpr PlaybackId NO_PLAYBACK = 0;

    explicit Sound(const Content& content);

    /// From now on sounds are heard, and run on the device's clock. Without one, that is logged.
    void OpenDevice();

    // Cue sheets
    bool HasCueSheet(const std::string& name) const { return sheets.contains(name); }
    /// Nothing when there is none of this name.
    std::shared_ptr<const CueSheet> FindCueSheet(const std::string& name) const;
    /// The files lie in the folder "sound" of the content, or anywhere when the paths are absolute. No bank: an empty
    /// path. What can't be read is logged, and the sheet stays unknown.
    void AddCueSheet(const std::string& name, const std::string& path, const std::string& bankPath);
    /// The same in two steps: any thread may read one. Throws when it can't be read.
    std::shared_ptr<CueSheet> ReadCueSheet(const std::string& path, const std::string& bankPath) const;
    void AddCueSheet(const std::string& name, std::shared_ptr<CueSheet> sheet) { sheets[name] = std::move(sheet); }
    /// Its sounds fade.
    void RemoveCueSheet(const std::string& name);
    /// Frees the memory of what was played of it. It is computed again, piece by piece, when it is played again.
    void ForgetWaves(const std::string& name);
    /// The names of its cues, by number; none of a sheet that isn't there.
    std::map<int, std::string> CuesOf(const std::string& name) const;

    void SetCategoryVolume(const std::string& category, float volume);
    float CategoryVolume(const std::string& category) const;
    /// For those who listen to none of it: the category isn't even computed, whatever its volume. Music takes more time
    /// than all else together.
    void Mute(const std::string& category, bool isMuted = true);

    /// `NO_PLAYBACK` when there is no such sheet or cue.
    PlaybackId Start(const std::string& cueSheetName, int cueId, const PlaySettings& settings,
                     std::int64_t startMilliseconds);
    /// Gives a playback the settings as they are now. The labels of selectors stay.
    void Update(PlaybackId playback, const PlaySettings& settings);
    void Stop(PlaybackId playback, StopMode mode);
    void Pause(PlaybackId playback, bool isPaused);
    /// Once the block that sounds has come to its end.
    void SetNextBlock(PlaybackId playback, int block);

    PlaybackStatus Status(PlaybackId playback) const;
    /// In milliseconds along the cue with its blocks laid one after the other: a start there sounds the same. -1 when
    /// over.
    std::int64_t Position(PlaybackId playback) const;

    /// All that sounds, the oldest first.
    std::vector<SoundingCue> Sounding() const;

    void Step(double seconds);
    /// What came out in the last step. Nothing while a device plays it.
    std::span<const StereoSample> Heard() const { return heard; }

private:
    struct Playback {
        std::string cueSheetName;
        std::shared_ptr<CueSheet> sheet;
        const Cue* cue;
        VoiceLevel level; // without the volume of its category
    };

    std::string ReadFile(const std::string& path) const;
    VoiceLevel LevelOf(const Playback& playback) const;
    void ApplyLevel(PlaybackId id, const Playback& playback);

    const Content& content;
    Instruments instruments; // of the tunes of all sheets
    std::map<std::string, std::shared_ptr<CueSheet>> sheets;
    std::map<std::string, float> categoryVolumes;
    std::set<std::string> muted;
    std::map<PlaybackId, Playback> playbacks;
    PlaybackId lastId = NO_PLAYBACK;
    Mixer mixer;
    std::optional<SoundDevice> device; // goes before the mixer
    std::vector<StereoSample> heard;
    double unheard = 0; // what rounding left over from the last step
    bool sounded = false;
};
