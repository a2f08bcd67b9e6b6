#pragma once

#include <stdexcept>
#include <string>

/// What the call throws then begins with the place where it happened: "stories/meadow.json: battle 3: …".
template <class Call>
auto Within(const std::string& place, Call&& call) {
    try {
        return call();
    } catch (const std::exception& error) {
        throw std::runtime_error(place + ": " + error.what());
    }
}
