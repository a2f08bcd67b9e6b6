#pragma once

#include "protocol/api/Characters.hpp"
#include "scenes/characters/CharacterGages.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "shell/icons/ItemIcon.hpp"

struct StoryChallengeInfo;

/// How far a friendship is from its next level. Ten levels are a lap, after which the points begin anew.
class FriendshipGageController : public CommonGageController {
public:
    FIELDS_OF(CommonGageController)

    /// As it was before a battle. Hidden for characters without any friendship.
    void Setup(std::int32_t characterId, const Zephyk::Api::FriendshipPointStatus* now);
    /// Level by level, each with a call of `levelUp`.
    void Play(Callback levelUp, Callback callback);

private:
    Routine GrowProc(Callback levelUp, Callback callback);

    std::int32_t id = -1, lap = 1, before = 0;
    std::int32_t target = 0; // points, from the start of the lap on, as before
};

/// What a character has gained.
class StoryResultCharacterItem : public Component {
public:
    Ref<NvCharacterIcon> icon;
    Ref<TextExpansion> gainText, bonusText, friendshipText;
    Ref<CharacterExpGageController> gage;
    Ref<FriendshipGageController> friendshipGage;
    Ref<GameObject> levelUpMark, friendshipUpMark;
    FIELDS(icon, gainText, bonusText, friendshipText, gage, friendshipGage, levelUpMark, friendshipUpMark)

    void Setup(const Zephyk::Api::ExperienceInfo& experience, const Zephyk::Api::FriendshipPointStatus* friendship);
    /// Where nobody gains experience.
    void Setup(const Zephyk::Api::FriendshipPointStatus& friendship, std::int64_t experience);
    /// One that a lesson has brought gains nothing.
    void Setup(const story_character_master& character);
    /// The gauges fill up from level to level.
    void Play(Callback onEnd);
    /// The experience is there at once. Friendship takes its time.
    void Skip();

private:
    void ShowLevel(std::int32_t level) const;
    void ShowExperience(bool isShown) const;

    std::int32_t characterId = -1;
    std::int64_t before = 0, after = 0;
};

/// What was found. A bonus is marked as such.
class StoryResultRewardItem : public Component {
public:
    Ref<ItemIcon> itemIcon;
    Ref<GameObject> bonusMark;
    FIELDS(itemIcon, bonusMark)

    void Setup(const Zephyk::Api::Item& item, bool isFirst, bool isBonus);
};

class StoryResultChallengeItem : public Component {
public:
    Ref<TextExpansion> message;
    Ref<ItemIcon> reward;
    Ref<Image> clearMark;
    FIELDS(message, reward, clearMark)

    void Setup(const StoryChallengeInfo& challenge, bool isClear);
    /// It has just been achieved.
    void PlayGet();
};
