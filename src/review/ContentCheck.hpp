#pragma once

#include <string>

class Content;

/// Throws when players couldn't use what is written there, and names the file, the row and the cell of each mistake, a
/// line each. For whoever publishes it, and for the game's own content. No other program may run in this process
/// meanwhile. What was told as the content was made comes last, unless it only follows from the rest.
void CheckContent(const Content& content, const std::string& told = "");
