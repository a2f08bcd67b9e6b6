#pragma once

#include "rules/gacha/DrawnCharacter.hpp"
#include "scenes/characters/NvCharacterTapIcon.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/WordImage.hpp"

/// Who has come with a draw: somebody new, or letters that bring an old friend closer to his next rank.
class GachaResultItem : public Component {
public:
    Ref<NvCharacterTapIcon> icon;
    Ref<GameObject> newMark, getShard;
    Ref<TextExpansion> getShardText; // of this time
    Ref<CommonGage> gauge;
    Ref<TextExpansion> shardText, rankText; // of what the next rank takes; the ranks before and after
    Maybe<GameObject> card;                 // on which he stands in person, before his own sky
    Maybe<TextExpansion> nameText;          // there, too
    Maybe<WordImage> rarity;
    FIELDS(icon, newMark, getShard, getShardText, gauge, shardText, rankText, card, nameText, rarity)

    void Setup(const DrawnCharacter& drawn, bool isAnimated);

private:
    Routine CoAnime(DrawnCharacter drawn, bool isAnimated);
};
