#pragma once

#include "engine/core/Content.hpp"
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
    std::string hairStyle; // short, bob, long, tail, twin, bun, spiky, crest
    std::string outfit;    // tunic, coat, robe, armour
    std::string weapon;    // sword, spear, staff, hammer, fan, claws
    std::string extra;     // band, cape, scarf, halo, horns, ears, glasses

    // Only drawn
    std::string face = "soft";    // soft, round, broad, lean
    std::string eyeForm = "open"; // open, round, keen, calm, merry
    std::string mouth = "smile";  // smile, grin, smirk, calm, fang
    std::string fringe = "loose"; // loose, swept, parted, even, up
    std::string beard;            // full, moustache, goatee, stubble
    std::string mark;             // freckles, scar, paint, mole

    Color wood{0.62f, 0.38f, 0.24f, 1}, steel{0.835f, 0.875f, 0.91f, 1}; // of all weapons

    bool isStray = false; // weather that wears this shape: misty, with eyes that glow
    FIELDS(tall, wide, brow, skin, hair, eyes, cloth, second, metal, dark, hairStyle, outfit, weapon, extra, face,
           eyeForm, mouth, fringe, beard, mark)

    Color WithinEars() const;

    /// What a stray in somebody's shape is called: all that is made for a character is also made for this name.
    static std::string StrayOf(const std::string& assetName) { return "strays/" + assetName; }

    /// The path of the sheet that it is made from: a stray's is that of his shape.
    static std::string SheetOf(const std::string& assetName);
    /// Throws when there is no such sheet.
    static Look Read(const Content& content, const std::string& assetName);
};
