#pragma once

class TypeTable;

/// What the makers of the game tell their players.
void AddNewsTypes(TypeTable& types);
