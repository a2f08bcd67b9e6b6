#pragma once

#include "engine/assets/DataAsset.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// What the characters say between the battles.
class ToldScenes : public DataAsset {
public:
    struct Line {
        std::int32_t who = 0; // a character
        std::string text;     // by its id
        FIELDS(who, text)
    };
    struct Scene {
        std::int32_t id = 0;
        std::vector<Line> lines;
        FIELDS(id, lines)
    };
    std::vector<Scene> scenes;
    FIELDS(scenes)

    /// Empty for an unknown scene.
    static std::vector<Line> LinesOf(std::int32_t sceneId);
};

/// Tells a scene of the story, line by line.
class NovirStoryDemo : public DialogBase {
public:
    static constexpr const char* TAG = "NovirStoryDemo";

    Ref<Image> card;
    Ref<TextExpansion> nameText;
    FIELDS_OF(DialogBase, card, nameText)
    OPERATIONS(OnTap)

    /// From the opener. There must be something to tell.
    void SetPlayStoryDemo(std::int32_t storyDemoId);
    /// On to the next line, and away after the last.
    void OnTap();

private:
    void ShowLine();

    std::vector<ToldScenes::Line> lines; // that are left
};
