#pragma once

#include "engine/sound/Instrument.hpp"
#include "engine/sound/Wave.hpp"

#include <memory>
#include <string>
#include <vector>

/// What one instrument plays in a tune.
struct TunePart {
    std::string instrument; // one without a name is a plain tone
    float volume = 1, pan = 0;
    float size = 1; // of whoever sings: the larger, the lower a mouth rings
    /// Words, in lines of any length. A word lasts a beat: "c4", "f#4+a4" together, "c4~g4" gliding, "c4,e4,g4" one
    /// after the other; "-" holds on, "." is silent.
    std::vector<std::string> notes;
    FIELDS(instrument, volume, pan, size, notes)
};

/// A wave that is computed from its notes instead of being recorded.
struct Tune {
    float beat = 0.25f; // in seconds
    float hall = 0;     // how much comes back from the walls: at 0.1 a tenth, at 0.3 as much as is played
    std::vector<TunePart> parts;
    FIELDS(beat, hall, parts)

    /// Throws when a note can't be read or an instrument is missing.
    std::shared_ptr<Wave> Play(const Instruments& instruments) const;
};
