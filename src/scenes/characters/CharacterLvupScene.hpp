#pragma once

#include "data/records/ListRecords.hpp"
#include "scenes/characters/GrowthScene.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/items/ChangeRow.hpp"
#include "scenes/items/CharacterLvupItemListNode.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// Books raise a character's level. The player chooses how many, and sees what they bring before he gives them away.
class CharacterLvupScene : public GrowthScene {
public:
    static constexpr const char* TAG = "CharacterLvupScene";
    using CostParam = CharacterLvupItemListNode::CostParam;
    using CountType = CharacterLvupItemListNode::CountType;

    struct CharacterView {
        Ref<NvCharacterIcon> icon;
        Ref<TextExpansion> name, exp; // within the level
        Ref<GameObject> lv_tag;       // a new level is reached
        Ref<CommonGage> exp_new_gage, exp_past_gage;
        Ref<ChangeRow> level, power;
        FIELDS(icon, name, exp, lv_tag, exp_new_gage, exp_past_gage, level, power)
    };

    CharacterView Character;
    Ref<IconScrollList> IconList;
    Ref<ButtonExpansion> SortButton, FilterButton;
    Ref<TextExpansion> SortLabel;
    Ref<ButtonExpansion> LvUpButton;
    Ref<ButtonExpansion> BoostButton; // in its place once only a new class raises the level
    FIELDS_OF(GrowthScene, Character, IconList, SortButton, FilterButton, SortLabel, LvUpButton, BoostButton)
    OPERATIONS(OnLvup, OnBoost, OnSort, OnFilter)

    Routine Load() override;

    void OnLvup() { Act(LvupProc()); }
    void OnBoost();
    void OnSort();
    void OnFilter();

private:
    void FindItems();
    void ShowList(bool isPositionReset = true);
    void ShowCharacter();
    CostParam UpdateSelectCount(std::int32_t itemId, CountType type);
    UnitInfo Predict() const;
    Routine LvupProc();

    std::vector<CostParam> costs; // of all items, also of those that the filter hides
    std::int32_t levelMax = 0;
};
