#pragma once

#include "engine/ui/Toolkit.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A charge skill of a character: what it does, and when it can be used again. Hidden where the character has none.
class CharacterDetailChargeNode : public Component {
public:
    Ref<Image> SkillIcon;
    Ref<TextExpansion> Label, SkillName, Lv, CTNum, Detail, Attribute, TypeLabel, Speed;
    FIELDS(SkillIcon, Label, SkillName, Lv, Attribute, TypeLabel, CTNum, Speed, Detail)

    void Setting(const CharacterMasterProxy& character, CosmoType type);
};

/// A passive skill of a character, or the one that it lends to its team.
class CharacterDetailSkillNode : public Component {
public:
    /// Where the team fights: those who fight themselves, or help from outside.
    enum class Mark { None, Filter, Check };

    Ref<TextExpansion> CharacterName, SkillName, AnnounceText, Lv, Detail;
    Ref<GameObject> Announce; // it must be learned first
    Ref<Image> CheckMark, Filter;
    FIELDS(SkillName, Lv, CharacterName, Detail, Announce, AnnounceText, CheckMark, Filter)

    void MadeUp() { AnnounceText->GetGameObject().SetParent(*Announce); }
    /// Hidden without a skill, and below level 1. A character is named where there are several.
    void Setting(std::int32_t skillId, std::int32_t level, bool isPassive, Mark mark = Mark::None,
                 std::int32_t characterId = -1);
    /// The skill as it will be, and the rank that opens it.
    void Settinglock(std::int32_t skillId, std::int32_t unlockRank);

private:
    void ShowLocked(bool isLocked);
};
