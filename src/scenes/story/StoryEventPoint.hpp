#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// How many of an event's points the player has. They buy things at its exchange.
class StoryEventPoint : public Component {
public:
    Ref<Image> icon;
    Ref<TextExpansion> countText;
    FIELDS(icon, countText)

    /// -1 for parts of the story that have none.
    static std::int32_t Of(std::int32_t storyTopId);
    /// Hidden for parts of the story that have none.
    void Setup(std::int32_t storyTopId);
};
