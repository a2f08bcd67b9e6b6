#pragma once

#include "engine/animation/AnimatorController.hpp"

class Content;

/// The clips of the motion camera, from "cameras/<name>.json": for each moment where the camera stands, what it looks
/// at, how wide it sees and, if it stands far away, from where on. Places are those of the acting character, which
/// looks forwards:
///
///     {"close-up": [[0, [0.5, 1.5, 2], [0, 1.4, 0], 30], [1, [0.4, 1.5, 1.6], [0, 1.45, 0], 26]]}
AnimatorController MakeCameraMoves(const Content& content, const std::string& name);
