#pragma once

#include <memory>
#include <string>

class SpaceMesh;

/// What the film of a draw shows, in "weather/": the weathervane ("post" and "cock"), the "letter" that it sends off,
/// and what the wind brings: "wind", "leaves", "sun", "stars", "aurora". Nothing for another name.
std::shared_ptr<const SpaceMesh> MakeWeather(const std::string& name);
