#pragma once

class Content;

/// Throws when players couldn't use what is written there, and names the file, the row and the cell. For whoever
/// publishes it.
void CheckContent(const Content& content);
