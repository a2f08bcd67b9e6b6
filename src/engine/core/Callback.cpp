#include "engine/core/Callback.hpp"

Callback Answer::Hand() {
    const auto token = std::make_shared<char>();
    handed = token;
    return Free([hasCome = hasCome, token] { *hasCome = true; });
}
