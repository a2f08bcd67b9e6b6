#pragma once

#include "shell/widgets/TextExpansion.hpp"

/// The campaigns that run now in a part of the story, one after the other. A screen has one such line at a time.
class StoryCampaign : public Component {
public:
    Ref<TextExpansion> nameText, timeText;
    FIELDS(nameText, timeText)

    /// Hidden when there are none.
    void Setup(std::int32_t storyTopId);
    void Hide();
};
