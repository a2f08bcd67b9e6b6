#pragma once

#include "figures/figure/FigurePose.hpp"

#include <map>
#include <string>

/// The faces that writers of scenes and films know: how each differs from a calm one.
const std::map<std::string, FigurePose>& Faces();
