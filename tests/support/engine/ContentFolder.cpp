#include "support/engine/ContentFolder.hpp"

const char* const CONTENT_FOLDER = SOURCE_CONTENT_FOLDER;
