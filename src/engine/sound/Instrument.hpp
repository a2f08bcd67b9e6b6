#pragma once

#include "engine/math/Fields.hpp"

#include <map>
#include <string>
#include <vector>

/// How a note sounds, from its first moment to its last ringing. Times are in seconds, distances in half tones.
struct Instrument {
    float volume = 0.3f;
    std::vector<float> tones{1.0f}; // how strong the note itself and its overtones are
    float bright = 0, dull = 0;     // how many of the overtones are heard at first and later; 0: all of them
    float noise = 0;                // how strong the hiss around the note is: breath, wind, drums
    float focus = 1;                // how narrow that hiss is
    float attack = 0.004f;          // until it is loud
    float fade = 0.4f;              // in which a held note falls to a third
    float release = 0.02f;          // the same once it is over
    float bend = 0;                 // how far above itself it begins
    float vibrato = 0;              // how far it sways
    float detune = 0;               // how far the ears hear it apart
    /// Makes it a voice, with all overtones: the frequencies that ring in its mouth, whatever the note. `lips` is where
    /// they begin, as those of a y or w do.
    std::vector<float> mouth, lips;
    FIELDS(volume, tones, bright, dull, noise, focus, attack, fade, release, bend, vibrato, detune, mouth, lips)
};

using Instruments = std::map<std::string, Instrument>;
