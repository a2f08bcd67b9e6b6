#pragma once

class TypeTable;

void AddShopTypes(TypeTable& types);
