#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "engine/sound/PlaySettings.hpp"
#include "engine/sound/SoundFile.hpp"
#include "engine/sound/Tune.hpp"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// A wave within a block. With a selector it sounds only under that label.
struct CueTrack {
    std::string wave, selector, label;
    float volume = 1, pan = 0;
    FIELDS(wave, selector, label, volume, pan)
};

/// A section of a cue. Its waves begin together; the longest says how long it is.
struct CueBlock {
    std::vector<CueTrack> tracks;
    bool takesTurns = false; // one track each time, so that a sound heard often isn't always the same
    bool repeats = false;    // until the game asks for another block
    float bar = 0;           // in seconds: another block can take over after each; 0: only at the end
    /// The number of the block that follows, so that a form can be longer than its waves. The last block repeats all
    /// the same: apps that don't know `next` yet download the sheet, too, and would fall silent there.
    std::optional<int> next;
    FIELDS(tracks, takesTurns, repeats, bar, next)
};

/// Makes a cue follow a control value, once the game sets it.
struct CueCurve {
    std::string control;
    std::optional<AnimationCurve> volume, pan;
    FIELDS(control, volume, pan)
};

struct Cue {
    int id = 0;
    std::string name;
    std::string category = "SE";
    float volume = 1;
    float release = 0.1f; // seconds in which it fades when it is stopped
    std::string wave;     // short for one block with this one track
    std::vector<CueBlock> blocks;
    std::vector<CueCurve> curves;
    FIELDS(id, name, category, volume, release, wave, blocks, curves)
};

/// The cues of one file. The file is the JSON text of the fields below. Waves that are no tunes are parts of one sound
/// file: the wave bank or, for a sheet without one, a sound file that follows the text after a zero byte.
///
///     {
///         "waves": {"tap": {"tune": {"beat": 0.05, "parts": [{"instrument": "bell", "notes": ["e6 b6"]}]}},
///                   "intro": {"begin": 0, "length": 96000}, "loop": {"begin": 96000}},
///         "cues": [{"id": 10, "name": "sys_tap_s", "wave": "tap"},
///                  {"id": 0, "name": "home", "category": "BGM", "release": 1.5,
///                   "blocks": [{"tracks": [{"wave": "intro"}]}, {"tracks": [{"wave": "loop"}], "repeats": true}]}]
///     }
class CueSheet {
public:
    /// Throws when the text is malformed. The instruments must outlive the sheet.
    CueSheet(const std::string& file, std::string bank, const Instruments& instruments);

    /// Nothing when there is no such cue.
    const Cue* Find(int cueId) const;
    const std::vector<Cue>& All() const { return text.cues; }

    /// The cue as it is to sound, or, when it goes on, as it sounded last. Throws when a wave can't be read.
    std::vector<VoiceBlock> BlocksOf(const Cue& cue, const PlaySettings& settings, bool goesOn = false);
    /// All that its music needs to begin. That takes a while, and is for a worker, before the sheet is handed over.
    void PrepareMusic();
    /// What was computed or decoded of its waves. Those that sound go on.
    void ForgetWaves() { waves.clear(); }
    /// Without the volume of its category.
    VoiceLevel LevelOf(const Cue& cue, const PlaySettings& settings) const;

private:
    struct WaveSource {
        std::optional<Tune> tune;
        std::int64_t begin = 0, length = 0; // in the sound file; 0: all from there on
        FIELDS(tune, begin, length)
    };

    struct Text {
        std::map<std::string, int> controls;          // the number of each
        std::map<std::string, std::string> selectors; // the label when the game sets none
        std::map<std::string, WaveSource> waves;
        std::vector<Cue> cues;
        FIELDS(controls, selectors, waves, cues)
    };

    bool IsChosen(const CueTrack& track, const PlaySettings& settings) const;
    std::shared_ptr<Wave> GetWave(const std::string& name);

    const Instruments& instruments;
    Text text;
    std::optional<SoundFile> recordings;
    std::map<std::string, std::shared_ptr<Wave>> waves; // those that were played
    std::map<int, std::size_t> turns;                   // how many each cue has taken
};
