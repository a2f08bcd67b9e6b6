#pragma once

/// Where this source tree keeps the game's content. Only one source file knows the path, so that objects can be shared
/// between checkouts.
extern const char* const CONTENT_FOLDER;
