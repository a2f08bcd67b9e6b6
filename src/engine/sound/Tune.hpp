#pragma once

#include "engine/core/Fields.hpp"
#include "engine/sound/Wave.hpp"

#include <memory>
#include <string>
#include <vector>

/// A wave that is computed from its notes instead of being recorded.
struct Tune {
    std::string notes;              // a word a beat: "c4", "f#4+a4" together, "-" holds on, "." is silent
    float beat = 0.25f;             // in seconds
    float volume = 0.3f;            // of each note
    float fade = 0.4f;              // seconds in which a note falls to a third
    std::vector<float> tones{1.0f}; // how strong the note itself and its overtones are
    FIELDS(notes, beat, volume, fade, tones)

    /// Throws when a note can't be read.
    std::shared_ptr<Wave> Play() const;
};
