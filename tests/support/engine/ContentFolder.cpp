#include "support/engine/ContentFolder.hpp"

#include <cstdlib>

const char* FindContentFolder() {
    const char* const other = std::getenv("GAME_CONTENT");
    return other ? other : SOURCE_CONTENT_FOLDER;
}
