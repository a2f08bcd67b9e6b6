#pragma once

class Content;
class TypeTable;

void AddIllustrationTypes(TypeTable& types);

/// Gives every character a template of its own, "illustration_<asset name>": the shared one with the character's name,
/// and with the clips that its sheet names. One that is written goes first.
void AddIllustrations(Content& content);
