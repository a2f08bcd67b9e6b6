#pragma once

#include "devtools/CheckedBattle.hpp"
#include "scenes/characters/NvCharacterTapIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// All characters there are. Each can be given a level, a rank and skills, and then be chosen for a battle.
class DebugCharacterSelectViewer : public SceneBase {
public:
    static constexpr const char* TAG = "DebugCharacterSelectViewer";
    using Characters = std::vector<BattleCheck::DebugCharacter>;

    Ref<IconScrollList> context;
    Ref<InputField> inputField; // only those whose asset's name has this in it are shown
    FIELDS_OF(SceneBase, context, inputField)
    OPERATIONS(InputFilter, Close)

    void SetUpScene() override;

    void InputFilter();
    void Close() { SceneCloseAction(); }

    /// In the order in which they were chosen.
    const Characters& list() const { return selectCharacterList; }
    std::int32_t CharacterAt(int index) const { return shown.at(std::size_t(index)); }
    bool IsSelected(std::int32_t characterId) const;
    /// Chooses it as it is now, or no longer.
    void Select(const BattleCheck::DebugCharacter& character);

private:
    std::vector<std::int32_t> shown;
    Characters selectCharacterList;
};

/// A character with the controls that set it up. It keeps level, rank and class when the list uses it for another one.
class DebugCharacterIcon : public IconBase {
public:
    Ref<NvCharacterTapIcon> icon;
    Ref<TextExpansion> nameText, selectText;
    Ref<InputField> levelField, rankField, skillLevelInput;
    Ref<Dropdown> boostDropdown, supportSkill, skillLevelDropdown;
    Ref<Toggle> bossToggle;
    Ref<ButtonExpansion> selectButton;
    FIELDS_OF(IconBase, icon, nameText, selectText, levelField, rankField, skillLevelInput, boostDropdown, supportSkill,
              skillLevelDropdown, bossToggle, selectButton)
    OPERATIONS(OnChangeLevelField, OnChangeRankField, OnChangeBoost, OnChangeBossToggle, OnChangeSupportSkill,
               OnChangeAllSkillLevelDropdown, OnChangeSkillLevelInput, OnClickSelect)

    void Awake() override;
    void UpdateItem(int index) override;

    void OnChangeLevelField();
    void OnChangeRankField();
    /// The class: its boards are whole, and its level is the highest that it allows.
    void OnChangeBoost(int characterClass);
    void OnChangeBossToggle(bool isOn) { character._miasmaType = isOn ? 1 : 0; }
    void OnChangeSupportSkill(int type) { character._support_skill = CosmoType(type); }
    void OnChangeAllSkillLevelDropdown(int option);
    /// "1,2,3,1,1,1,5": charge skills, passive skills, team skill. What is missing is 1.
    void OnChangeSkillLevelInput();
    void OnClickSelect();

private:
    DebugCharacterSelectViewer& Viewer() const { return *GetGameObject().GetInParent<DebugCharacterSelectViewer>(); }
    void ShowSelected() const;
    void ShowClasses() const;

    BattleCheck::DebugCharacter character;
};
