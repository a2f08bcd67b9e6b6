#pragma once

#include "figures/Look.hpp"

#include <cstdint>
#include <string>

/// Which place a stage shows, and in what light: the sheet "stages/<name>.json".
struct StageLook {
    std::string place = "meadow";              // Places.cpp has the words for all
    WrittenColor skyHigh, skyLow, cloud, haze; // haze is what takes over in the distance
    WrittenColor sun, shade;                   // what light and shadow multiply colours by
    WrittenColor daylight;                     // what it multiplies the colours of whoever stands there by
    WrittenColor ground, second;               // what one walks on, and what varies it
    WrittenColor leaf, wood, stone, accent, far, glow;
    float clouds = 10, hazeFrom = 14, hazeTo = 80; // how many; metres from the middle
    std::uint32_t seed = 1;                        // of what is nowhere quite the same
    std::string air;                               // "rain"
    std::string music = "bgm_battle", sound;       // cue sheets; the second is heard beneath all else
    FIELDS(place, skyHigh, skyLow, cloud, haze, sun, shade, daylight, ground, second, leaf, wood, stone, accent, far,
           glow, clouds, hazeFrom, hazeTo, seed, air, music, sound)
};
