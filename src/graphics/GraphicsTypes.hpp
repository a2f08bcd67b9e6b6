#pragma once

class TypeTable;

void AddGraphicsTypes(TypeTable& types);
