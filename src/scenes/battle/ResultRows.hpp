#pragma once

#include "protocol/api/Characters.hpp"
#include "scenes/characters/CharacterGages.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/items/ItemIcon.hpp"

struct StoryChallengeInfo;

/// What a character has gained.
class StoryResultCharacterItem : public Component {
public:
    Ref<NvCharacterIcon> icon;
    Ref<TextExpansion> gainText, friendshipText;
    Ref<CharacterExpGageController> gage;
    FIELDS(icon, gainText, friendshipText, gage)

    void Setup(const Zephyk::Api::ExperienceInfo& experience, const Zephyk::Api::FriendshipPointStatus* friendship);
    /// The gauge fills up from level to level.
    void Play(Callback onEnd);
    void Skip();

private:
    std::int32_t characterId = -1;
    std::int64_t before = 0, after = 0;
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
