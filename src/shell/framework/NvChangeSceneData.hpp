#pragma once

#include <cstdint>
#include <string>

/// Where a screen came from and where it leads, handed on from screen to screen.
struct NvChangeSceneData {
    std::string scene_name;             // to return to
    std::string sub_scene_name;         // the one before that, for a way back over two steps
    std::int32_t character_id = -1;     // whom the opened screen is about
    std::string scene_character_detail; // a character's screen to return to instead of scene_name
    std::uint8_t no_jump_flg = 0;       // he is on his way to a battle, and mayn't leave for another one
    std::int32_t gasha_series_id = 0;   // of the draw whose result comes back
    std::int32_t sub_character_id = -1;
};
