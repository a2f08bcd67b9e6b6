#pragma once

#include "engine/core/Callback.hpp"

#include <string>

/// A shop leads back to the screen that wanted something from it, also after a look into the next shop if it is pooled.
class WayBack {
public:
    /// Where to when there was no screen before.
    explicit WayBack(std::string before = "") : before(std::move(before)) {}

    /// For the present screen, which itself leads on to `nextShop`.
    Callback From(const std::string& nextShop = "");

private:
    std::string before;
};
