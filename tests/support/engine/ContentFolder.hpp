#pragma once

/// This source tree's, or the folder that GAME_CONTENT names. Only one source file knows the path, so that objects can
/// be shared between checkouts.
const char* FindContentFolder();

/// Where the game's content lies that tests play.
inline const char* const CONTENT_FOLDER = FindContentFolder();
