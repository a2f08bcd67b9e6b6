#pragma once

class TypeTable;

/// The home screen.
void AddHomeTypes(TypeTable& types);
