#pragma once

class TypeTable;

/// Screens with missions and their rewards.
void AddMissionTypes(TypeTable& types);
