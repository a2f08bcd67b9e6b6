#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// A rank: its stars, and what it brings.
class CharacterRankListNode : public Component {
public:
    RankField Stars;
    Ref<TextExpansion> DetailLabel;
    Ref<GameObject> Reached;
    FIELDS(Stars, DetailLabel, Reached)

    void Setting(std::int32_t rank, bool isReached);
};

/// All that a character's ranks bring it.
class CharacterRankList : public DialogBase {
public:
    static constexpr const char* TAG = "CharacterRankList";

    Ref<CharacterRankListNode> Rank;
    FIELDS_OF(DialogBase, Rank)

    /// One that the player doesn't own has reached none.
    void Setup(std::int32_t characterId);

private:
    Rows<CharacterRankListNode> nodes;
};
