#pragma once

class TypeTable;

void AddRequestTypes(TypeTable& types);
