#pragma once

class TypeTable;

void AddAssetTypes(TypeTable& types);
