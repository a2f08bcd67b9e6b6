#pragma once

class TypeTable;

void AddGachaTypes(TypeTable& types);
