#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/characters/GrowthScene.hpp"
#include "scenes/characters/SkillData.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/GeneralItemIcon.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// A skill: what it does, and what its next level costs.
class CharacterSkillLvupNode : public Component {
public:
    Ref<TextExpansion> Label, Name, Detail, LvMax;
    Ref<ChangeRow> LvUp;
    Ref<GameObject> CostField; // up to the last level
    Ref<GeneralSmallSoulIcon> Cost;
    Ref<ButtonExpansion> LvupButton, ItemCostButton;
    FIELDS(Label, Name, Detail, LvMax, LvUp, CostField, Cost, LvupButton, ItemCostButton)

    void Setting(const SkillData& skill);

private:
    Rows<GeneralSmallSoulIcon> costs;
};

/// Tells what the next level changes, and asks whether that is worth its price.
class CharacterSkillLvupConfirmation : public DialogBase {
public:
    static constexpr const char* TAG = "CharacterSkillLvupConfirmation";

    Ref<TextExpansion> Name;
    Ref<ChangeRow> Level;
    Ref<TextExpansion> BeforMsg, AfterMsg;
    Ref<GeneralSmallSoulIcon> Cost;
    FIELDS_OF(DialogBase, Name, Level, BeforMsg, AfterMsg, Cost)
    OPERATIONS(OnLvUp)

    using DialogBase::Setting;
    void Setting(const SkillData& skill);
    void OnLvUp() { Agree(); }

private:
    Rows<GeneralSmallSoulIcon> costs;
};

/// Materials raise a character's skills, one level at a time.
class CharacterSkillLvupScene : public GrowthScene {
public:
    static constexpr const char* TAG = "CharacterSkillLvupScene";

    Ref<TabButtonGroup> TabButtons; // by SkillData::Type
    Ref<CharacterSkillLvupNode> Skill;
    FIELDS_OF(GrowthScene, TabButtons, Skill)
    OPERATIONS(OnTabChange)

    Routine Load() override;
    void OnTabChange(int type);

    const std::vector<Ref<CharacterSkillLvupNode>>& SkillNodes() const { return nodes.All(); }

private:
    Routine LvupProc(SkillData skill);

    Rows<CharacterSkillLvupNode> nodes;
    int tabType = SkillData::Charge;
};
