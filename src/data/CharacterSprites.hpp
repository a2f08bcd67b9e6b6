#pragma once

#include <cstdint>
#include <string>

/// The names of the sprites that characters are shown with.
struct CharacterSprites {
    // Empty for an unknown character
    static std::string Face(std::int32_t characterId);
    static std::string Card(std::int32_t characterId);

    // Both forms of an attribute look alike; empty for an unknown one
    static std::string Ground(std::int32_t attribute); // of a portrait
    static std::string Attribute(std::int32_t attribute);
    static bool IsPlus(std::int32_t attribute);

    /// By class, from 0 on. What lies outside gets the nearest one.
    static std::string Frame(std::int32_t classIndex);
};
