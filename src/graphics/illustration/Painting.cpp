#include "graphics/illustration/Painting.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "graphics/illustration/Figure.hpp"
#include "graphics/illustration/SceneryImage.hpp"

#include <algorithm>

Painting::Painting(GameObject& place, float patience)
    : place(&place), end(Application::Current().Clock().Time() + patience) {}

bool Painting::KeepWaiting() const {
    const auto isMissing = [](const auto* picture) { return !picture->IsPainted(); };
    // Home hides the sky and the land, which nobody paints then.
    return place && Application::Current().Clock().Time() < end &&
           (std::ranges::any_of(place->GetInChildren<Figure>(true), isMissing) ||
            std::ranges::any_of(place->GetInChildren<SceneryImage>(), isMissing));
}
