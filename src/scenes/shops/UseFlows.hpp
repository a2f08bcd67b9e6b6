#pragma once

#include "engine/core/Callback.hpp"

#include <cstdint>
#include <string>

// Asks before a currency is spent, and finds a way for whoever lacks some. Spending it is up to the caller.

/// Stones, or the way to the shop.
struct StoneUseFlow {
    enum class State { END_SHOP, END_ENABLE, END_CANCEL };
    struct Data {
        std::int32_t costStone = 0;
        std::string title, message;
    };

    static void SettingFlow(Data data, CallbackOf<State> ended);
};

/// Zeny, or stones for those that are missing.
struct ZenyUseFlow {
    enum class State { END_SHOP, END_USE_ZENY, END_USE_STONE, END_CANCEL };
    struct Data {
        enum class SceneType { SOUL_BOOST, EQUIP_POWERUP, EQUIP_CREATE } type = SceneType::SOUL_BOOST;
        std::int32_t costZeny = 0;
    };

    static void SettingFlow(Data data, CallbackOf<State> ended);
    /// The stones that stand for so many zeny.
    static std::int32_t StonesFor(std::int64_t missingZeny);
};
