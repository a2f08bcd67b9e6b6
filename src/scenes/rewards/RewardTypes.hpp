#pragma once

class TypeTable;

/// What shows the player what has come.
void AddRewardTypes(TypeTable& types);
