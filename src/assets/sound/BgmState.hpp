#pragma once

/// The music of a screen. Skip leaves the music as it is.
enum class BgmState {
    Skip = -2,
    None,
    Title,
    Matching,
    CharacterSelect,
    Gacha,
    GachaProduction,
    GachaResult,
    BattleResult_Win,
    BattleResult_Lose,
    BattleResult_Draw,
    Menu,
    Story,
    Result
};
