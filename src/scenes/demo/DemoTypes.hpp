#pragma once

class TypeTable;

/// Scenes that are told, and films.
void AddDemoTypes(TypeTable& types);
