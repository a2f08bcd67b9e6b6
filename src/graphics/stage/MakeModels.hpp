#pragma once

#include "assets/data/ProductionData.hpp"

/// Workers make these meshes: to do it as they are first drawn would take too long. While nobody looks there is nothing
/// to do.
Routine MakeModels(std::vector<std::string> names);
/// Those of a film's actors.
Routine MakeModelsOf(const std::vector<ProductionCharacter>& actors);
