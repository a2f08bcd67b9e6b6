#pragma once

#include <array>
#include <functional>
#include <string>

/// How a pass mixes what it draws with what is there already.
class Blending {
public:
    /// It doesn't: what it draws is opaque.
    Blending() = default;

    /// "srcAlpha oneMinusSrcAlpha", or with an operation, "one one subtract". Each word can be a property, "_SrcMode",
    /// that gives the word's number. Throws when a word is unknown.
    explicit Blending(const std::string& words);

    bool IsOn() const { return isOn; }

    /// For all that is drawn from now on.
    void Use(const std::function<float(const std::string& property)>& valueOf) const;

private:
    struct Part {
        std::string property;
        unsigned value = 0;
    };

    bool isOn = false;
    std::array<Part, 3> parts; // factors of the new and of the old colour, operation
};
