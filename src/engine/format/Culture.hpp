#pragma once

#include <string>

/// How numbers and dates are written somewhere.
struct Culture {
    std::string decimalPoint = ".";
    std::string groupSeparator = ",";
    std::string shortDate = "MM/dd/yyyy";

    /// For files, tunables and the wire, whatever the player's language is.
    static const Culture& Invariant();

    /// In which players read. Whatever is written without naming a culture follows it, on the thread that shows the
    /// game; all others write files and messages, and keep to the invariant one.
    static const Culture& Shown();
    static void Show(const Culture& (*ofPlayer)());

    /// By name, such as "fr-FR" or "fr"; the invariant one when it is not known.
    static const Culture& Of(const std::string& name);
};
