#pragma once

#include "scenes/story/StoryEntries.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include "engine/ui/Toolkit.hpp"

/// The picture of the place where battles are fought.
std::string PlaceSprite(std::int32_t stageId);
/// A strip of it. Each row of a list shows another part.
std::string PlaceStrip(std::int32_t stageId, int row = 0);

/// A small picture of an item; for letters, of who writes them.
std::string ItemSprite(const Zephyk::Api::UserItemWT& item);

/// An area, a training or an event in a list.
class StoryAreaItem : public Component {
public:
    Ref<ButtonExpansion> button, openButton; // the second opens a closed training
    Ref<TextExpansion> titleText, guideText;
    Ref<GameObject> attention, allClear, locked;
    Ref<Image> bgImage, enemyImage, trainImage;
    std::vector<std::string> trainCategorySprites; // the tables name them by their places
    FIELDS(button, bgImage, enemyImage, trainImage, trainCategorySprites, titleText, guideText, locked, attention,
           allClear, openButton)

    void Setup(const StoryAreaEntry& entry);
};

/// A battle in a list.
class StoryBattleItem : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<TextExpansion> titleText, lockMessageText, remainTimesText;
    Ref<GameObject> book, attention, allClear, locked, unlocked;
    Ref<Image> bgImage;
    std::array<Ref<Image>, 3> enemyImages;
    std::array<Ref<Image>, 4> rewardImages;
    std::array<Ref<Image>, 4> challengeImages; // the last one for all three
    FIELDS(button, bgImage, enemyImages, book, locked, unlocked, titleText, lockMessageText, remainTimesText, allClear,
           rewardImages, challengeImages, attention)

    void Setup(const StoryBattleEntry& entry, int row);
};
