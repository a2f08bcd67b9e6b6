#pragma once

#include "engine/files/Content.hpp"
#include "engine/math/Vector.hpp"
#include "engine/records/Json.hpp"

#include <string>

/// A colour as people write it: "f6cdae".
struct WrittenColor : Color {
    void FromJson(const Json& json);
};

/// How a character looks: the part "look" of the sheet in "characters/<asset name>.json". Models and pictures are made
/// from it.
struct Look {
    float tall = 1, wide = 1; // of an adult's size
    float brow = 0;           // -1 gentle, 1 stern
    WrittenColor skin, hair, eyes, cloth, second, metal, dark;
    std::string hairStyle, outfit, weapon, extra;                                   // Look.cpp has the words for all
    std::string back;                                                               // only in space, what lies on it
    std::string build;                                                              // only in space
    std::string face = "soft", eyeForm = "open", mouth = "smile", fringe = "loose"; // only drawn, as what follows
    std::string beard, mark;
    std::string hold = "upright"; // how the weapon is held

    Color wood{0.62f, 0.38f, 0.24f, 1}, steel{0.835f, 0.875f, 0.91f, 1}; // of all weapons

    bool isStray = false; // weather that wears this shape: misty, with eyes that glow
    FIELDS(tall, wide, brow, skin, hair, eyes, cloth, second, metal, dark, hairStyle, outfit, weapon, extra, back,
           build, face, eyeForm, mouth, fringe, beard, mark, hold)

    bool IsBroad() const;
    float Girth() const; // of the waist, in parts of a slender one

    // What several parts of a figure wear
    Color Sleeve() const;
    Color Cuff() const; // with a border of the second colour
    Color Trousers() const;
    Color Hem() const; // of skirt and boots
    Color WithinEars() const;

    /// What a stray in somebody's shape is called: all that is made for a character is also made for this name.
    static std::string StrayOf(const std::string& assetName) { return "strays/" + assetName; }

    /// The path of the sheet that it is made from: a stray's is that of his shape.
    static std::string SheetOf(const std::string& assetName);
    /// Throws when there is no such sheet, or a word in it that nobody can draw.
    static Look Read(const Content& content, const std::string& assetName);
};
