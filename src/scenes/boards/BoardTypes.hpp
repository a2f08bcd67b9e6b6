#pragma once

class TypeTable;

/// The boards on which characters grow.
void AddBoardTypes(TypeTable& types);
