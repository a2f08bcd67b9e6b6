#pragma once

class Content;

/// Throws when players couldn't use what is written there, and names the file, the row and the cell of each mistake, a
/// line each. For whoever publishes it, and for the game's own content. No other program may run in this process
/// meanwhile.
void CheckContent(const Content& content);
