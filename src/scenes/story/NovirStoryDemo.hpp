#pragma once

#include "assets/holders/StoryDemoHolder.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Tells a scene of the story, line by line.
class NovirStoryDemo : public DialogBase {
public:
    static constexpr const char* TAG = "NovirStoryDemo";

    Ref<Image> background, card;
    Ref<TextExpansion> nameText;
    FIELDS_OF(DialogBase, background, card, nameText)
    OPERATIONS(OnTap)

    /// From the opener. There must be something to tell.
    void SetPlayStoryDemo(const StoryDemoScenarioData& scene, const std::string& place);
    /// On to the next line, and away after the last.
    void OnTap();

private:
    void ShowLine();

    std::vector<StoryDemoScenarioData::Line> lines; // that are left
};
