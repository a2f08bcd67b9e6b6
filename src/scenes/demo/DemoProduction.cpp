#include "rules/story/StoryFunction.hpp"

/// There are no films yet, so the game goes on at once.
void StoryFunction::PlayProduction(std::int32_t, Callback then) {
    then();
}
