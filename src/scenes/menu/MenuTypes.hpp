#pragma once

class TypeTable;

/// Options, profile, and whatever else the game's menu leads to.
void AddMenuTypes(TypeTable& types);
