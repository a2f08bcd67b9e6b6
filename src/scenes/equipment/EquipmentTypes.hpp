#pragma once

class TypeTable;

/// The screens of equipment and boost boards.
void AddEquipmentTypes(TypeTable& types);
