#pragma once

#include "engine/math/Vector.hpp"

#include <map>
#include <string>

/// "1.5" for all parts of it, or "x=1 y=2": those that aren't named stay as in the other.
Vector3 ParseVector(const std::string& text, Vector3 other = {});

/// A line of a scenario: a command, and what its columns say.
struct AdvRow {
    // What the engine knows by itself; all others are made by whoever adds commands.
    static constexpr const char *LABEL = "Label", *TEXT = "Text", *JUMP = "Jump", *PARAM = "Param", *WAIT = "Wait";

    std::string command;
    std::map<std::string, std::string> columns; // "Arg1" to "Arg6", "Text", "PageCtrl", "Voice", "WaitType"
    FIELDS(command, columns)

    std::string Get(const std::string& column, const std::string& other = "") const;
    float Number(const std::string& column, float other = 0) const;
    Vector3 Vector(const std::string& column, Vector3 other = {}) const { return ParseVector(Get(column), other); }
    /// Throws when the column is empty.
    const std::string& Need(const std::string& column) const;
};
