#pragma once

#include <cstdint>

/// What characters are told apart by. The numbers are those of the design tables.
struct CharacterAttribute {
    enum Id : std::int32_t {
        Red = 0,
        Green = 1,
        Blue = 2,
        RedPlus = 10, // the stronger forms, which a high rank brings
        GreenPlus = 11,
        BluePlus = 12,
        White = 70,
        Black = 71,
        WhitePlus = 72,
        BlackPlus = 73,
        Non = 99
    };

    /// Both forms of an attribute make one group, named as the weaker one. `Non` for an unknown attribute.
    static std::int32_t GetCharacterAttributeGroup(std::int32_t attribute);
    /// Whether it is the stronger form.
    static bool IsPlus(std::int32_t attribute);
};

/// The classes that a character goes through, one for each boost board.
enum class ClassType { Bronze, BronzePlus, Silver, SilverPlus, Gold, GoldPlus, God, _Num };

enum class BattleStyle { Offense, Defense, Buffer, Jamer };
