#pragma once

#include <cstdint>
#include <string>

/// Whom screens are about, handed on from one to the next and back again.
struct NvChangeSceneData {
    std::string scene_name; // which the player came from
    std::int32_t character_id = -1;
    std::string scene_character_detail; // a screen that he comes back to with what it lacks, instead of scene_name
    std::uint8_t no_jump_flg = 0;       // he is on his way to a battle, and mayn't leave for another one

    /// The screen that wants the player back.
    const std::string& Wanted() const { return scene_character_detail.empty() ? scene_name : scene_character_detail; }
};
