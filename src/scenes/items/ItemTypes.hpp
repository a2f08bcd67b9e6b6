#pragma once

class TypeTable;

/// What shows items.
void AddItemTypes(TypeTable& types);
