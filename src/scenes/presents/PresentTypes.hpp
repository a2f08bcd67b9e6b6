#pragma once

class TypeTable;

/// The present box.
void AddPresentTypes(TypeTable& types);
