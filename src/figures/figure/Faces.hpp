#pragma once

#include "figures/figure/FigurePose.hpp"

#include <string>
#include <vector>

class Content;

/// Models can have the faces of told scenes from now on, also before a scene is loaded. Returns their names.
std::vector<std::string> AddFaces(Content& content);
/// Throws when there is none of this name.
FigurePose ReadFace(const Content& content, const std::string& name);
