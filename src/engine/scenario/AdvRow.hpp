#pragma once

#include "engine/core/Fields.hpp"

#include <map>
#include <string>

/// A line of a scenario: a command, and what its columns say.
struct AdvRow {
    // What the engine knows by itself; all others are made by whoever adds commands.
    static constexpr const char *LABEL = "Label", *TEXT = "Text", *JUMP = "Jump", *PARAM = "Param", *WAIT = "Wait";

    std::string command;
    std::map<std::string, std::string> columns; // "Arg1" to "Arg6", "Text", "PageCtrl", "Voice", "WaitType"
    FIELDS(command, columns)

    std::string Get(const std::string& column, const std::string& other = "") const;
    float Number(const std::string& column, float other = 0) const;
    /// Throws when the column is empty.
    const std::string& Need(const std::string& column) const;
};
