#pragma once

#include "data/CosmoType.hpp"
#include "scenes/characters/NvCharacterTapIcon.hpp"

/// A member of a party, with the skill that it lends the others.
class NvCharacterPartyIcon : public Component {
public:
    Ref<NvCharacterTapIcon> mTapIcon;
    Ref<ButtonExpansion> SkillButton;
    Ref<GameObject> Nomal, Select; // its two looks
    Ref<TextExpansion> NomalLabel, SelectLabel;
    Ref<CanvasGroup> Cursol;
    FIELDS(mTapIcon, SkillButton, Nomal, NomalLabel, Select, SelectLabel, Cursol)

    void MadeUp();
    void Awake() override;

    void Setting(std::int32_t id, CosmoType skill, bool isParameter, bool isUser);
    void SetLevel(std::int32_t level) { mTapIcon->ViewLevel(level); }
    void SetRank(std::int32_t rank) { mTapIcon->ViewRank(rank); }
    void SetHide(bool isHide) { mTapIcon->SetHide(isHide); }
    /// Each time with true the look changes to the other one.
    void SetSelect(bool isSelect);
    void AddButtonEvent(Callback left, Callback right, Callback click, Callback longClick, Callback skill);
    /// Tells of the skill, unless somebody else wants to know of the tap.
    void OnSkillButton();
    void Dispose() { mTapIcon->Dispose(); }

private:
    std::int32_t charaId = -1;
    CosmoType skillType = CosmoType::None;
    Callback skillEvent;
};
