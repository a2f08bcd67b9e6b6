#include "graphics/illustration/Painting.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "graphics/illustration/Figure.hpp"

#include <algorithm>

Painting::Painting(GameObject& place, float patience)
    : place(&place), end(Application::Current().Clock().Time() + patience) {}

bool Painting::KeepWaiting() const {
    return place && Application::Current().Clock().Time() < end &&
           !std::ranges::all_of(place->GetInChildren<Figure>(true), &Figure::IsPainted);
}
