#pragma once

class Content;

/// Gives every character a card (DetailedData) and a template of its own, "illustration_0001": the shared one with the
/// character's name, and with the clips that its sheet names. One that is written goes first.
void AddIllustrations(Content& content);
