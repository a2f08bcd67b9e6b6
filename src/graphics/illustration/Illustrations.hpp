#pragma once

#include <string>

class Content;
class TypeTable;

/// The cue sheet of a character's voice: "vo_0001_aki" for "chr_0001_aki".
std::string VoiceSheetOf(const std::string& assetName);

void AddIllustrationTypes(TypeTable& types);

/// Gives every character a card (DetailedData) and a template of its own, "illustration_0001": the shared one with the
/// character's name, and with the clips that its sheet names. One that is written goes first.
void AddIllustrations(Content& content);
