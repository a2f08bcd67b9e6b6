#include "scenes/startup/GreetingScreen.hpp"

#include "graphics/illustration/Painting.hpp"

Routine GreetingScreen::Load() {
    co_yield Painting(GetGameObject(), 1);
}
