#pragma once

#include "scenes/characters/CharacterCard.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/WordImage.hpp"

/// Celebrates a character who has joined, or who has risen by a rank. A tap leads on.
class GetOrRankUp : public DialogBase {
public:
    static constexpr const char* TAG = "GetOrRankUp";

    /// What a new rank brings: a skill or an element, or else better values.
    struct RankParts {
        Ref<GameObject> top;
        Ref<TextExpansion> beforeRankText, afterRankText;
        Ref<GameObject> news;
        Ref<TextExpansion> newsText, skillNameText, skillDetailText;
        Ref<GameObject> values;
        std::array<Ref<TextExpansion>, 5> beforeParamTexts, afterParamTexts;
        Ref<GameObject> leap; // marks the one rank that means most
        FIELDS(top, beforeRankText, afterRankText, news, newsText, skillNameText, skillDetailText, values,
               beforeParamTexts, afterParamTexts, leap)
    };

    Ref<CharacterCard> card;
    Ref<GameObject> shine; // around the rarest characters
    Ref<GameObject> newMark;
    Ref<TextExpansion> nameText;
    Ref<WordImage> rarity; // of who has joined
    RankParts rank;
    Ref<ButtonExpansion> skipButton; // leaves all who would follow, too
    FIELDS_OF(DialogBase, card, shine, newMark, nameText, rarity, rank, skipButton)
    OPERATIONS(OnSkip)

    void SetupGet(std::int32_t charaId);
    void SetupRankUp(std::int32_t charaId, std::int32_t beforeRank, std::int32_t afterRank);
    Routine Load() override;
    void Dispose() override;
    void OnSkip();

protected:
    void DoneStart() override;

private:
    void SetupName();
    bool ShowSkill(std::int32_t charaId, std::int32_t newRank);
    bool ShowElement(std::int32_t newRank);
    void ShowValues(std::int32_t charaId, std::int32_t beforeRank, std::int32_t afterRank);

    std::int32_t characterId = 0;
    bool hasJoined = false;
};
