#pragma once

#include "scenes/startup/GreetingScreen.hpp"

/// The notice before the title. Any touch leads on.
class Attention : public GreetingScreen {
public:
    static constexpr const char* TAG = "Attention";

    FIELDS_OF(GreetingScreen)
    OPERATIONS(Touch)

    void SetUpScene() override;
    void Touch();
};
