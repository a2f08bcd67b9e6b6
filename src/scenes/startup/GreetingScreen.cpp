#include "scenes/startup/GreetingScreen.hpp"

#include "engine/core/FrameClock.hpp"

#include <algorithm>

Routine GreetingScreen::Load() {
    constexpr float PATIENCE = 1;
    const auto isPainted = [](const Ref<Figure>& figure) { return figure->IsPainted(); };
    for (float time = 0; time < PATIENCE && !std::ranges::all_of(friends, isPainted); time += Clock().DeltaTime())
        co_yield NextFrame;
}
