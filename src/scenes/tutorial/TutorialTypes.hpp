#pragma once

class TypeTable;

/// The film at the beginning, and what explains each part of the game once.
void AddTutorialTypes(TypeTable& types);
