#pragma once

class TypeTable;

/// The screens around friends and other players.
void AddFriendTypes(TypeTable& types);
