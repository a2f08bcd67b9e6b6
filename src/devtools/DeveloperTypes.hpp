#pragma once

class TypeTable;

void AddDeveloperTypes(TypeTable& types);
