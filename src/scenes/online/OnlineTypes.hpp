#pragma once

class TypeTable;

/// The screens around battles between players.
void AddOnlineTypes(TypeTable& types);
