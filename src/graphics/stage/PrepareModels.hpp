#pragma once

#include "assets/data/ProductionData.hpp"

/// A worker makes this mesh: to do it as it is first drawn would take too long. The faces of one head come in the order
/// in which they were asked for. While nobody looks there is nothing to do.
void PrepareModel(const std::string& name, Callback onFinish);
/// Side by side.
Routine PrepareModels(std::vector<std::string> names);
/// The names of those that a character, or a stray in his shape, consists of. Things have none.
std::vector<std::string> PartsOf(const std::string& look);
/// Those of a film's actors, and of its stage, if there is one.
Routine PrepareModelsOf(const std::vector<ProductionCharacter>& actors, const std::string& stage);
