#pragma once

class TypeTable;

/// The screens of ranking events.
void AddEventTypes(TypeTable& types);
