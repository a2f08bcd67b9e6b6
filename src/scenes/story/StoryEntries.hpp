#pragma once

#include "rules/story/StoryFunction.hpp"

#include <memory>

/// A place in the lists of the story: an area, a training or an event, with battles of its own.
struct StoryAreaEntry {
    std::int32_t key = 0;             // what finds it again when the list has changed
    std::string name, details, guide; // details: the level that it asks for
    bool isNew = false, isAllClear = false;
    std::int32_t stageId = -1, characterId = -1; // who stands for it
    std::int32_t pictureIndex = -1;              // of a training: what it brings
    bool isClosed = false, mayOpen = false;      // the player can pay to have it opened for a while
    bool isHidden = false;                       // only who has its battles before him sees them
};

struct StoryBattleEntry {
    std::int32_t storyMasterId = -1;
    DifficultyType difficulty = DifficultyType::Normal;
    std::string title;
    std::optional<std::string> lock; // why it can't be played
    bool isTold = false, isNew = false, isClear = false;
    std::int32_t stageId = -1;
    StoryFunction::EnemyIds enemies{-1, -1, -1}; // their cards
    std::vector<StoryRewardInfo> rewards;
    std::optional<StoryFunction::ChallengeFlags> challenges;
    std::int32_t timesLeft = -1, times = 0; // today; below 0 there is no limit
};

/// How long a training stays open, or closed. Nothing where that never ends.
std::string TimeText(const TrainCategoryInfoLocal& info);

/// What the lists of one part of the story show now. Each call reads it anew.
class StoryEntries {
public:
    virtual ~StoryEntries() = default;
    /// Nothing for a part that has no lists.
    static std::unique_ptr<StoryEntries> Of(StoryType type, std::int32_t storyTopId);

    /// Who is on an enemy's card; -1 for no card.
    static std::int32_t CharacterOf(std::int32_t cardId);

    /// None where the battles stand alone.
    virtual std::vector<StoryAreaEntry> Areas(DifficultyType) const { return {}; }
    virtual std::vector<StoryBattleEntry> Battles(std::int32_t areaKey, DifficultyType difficulty) const = 0;
    /// The area that holds a battle; -1 for none.
    virtual std::int32_t AreaOf(std::int32_t) const { return -1; }
    /// From this difficulty on, the first with something to play.
    virtual DifficultyType FirstDifficulty(DifficultyType) const { return DifficultyType::Normal; }
    virtual bool HasDifficulties() const { return false; }

    /// All battles of the area are won, and none of the one behind it.
    bool LeadsOn(std::int32_t areaKey, DifficultyType difficulty) const;
};
