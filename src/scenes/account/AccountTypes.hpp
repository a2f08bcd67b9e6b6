#pragma once

class TypeTable;

/// Where players get an account, bring it along, and find help with it.
void AddAccountTypes(TypeTable& types);
