#pragma once

#include "data/player/CharacterBonusData.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/FixedScrollRect.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A bonus, and how far the ranks of a home are from it.
class CharacterBonusBodyNode : public Component {
public:
    Ref<TextExpansion> Detail, Parameter, Now;
    Ref<CommonGage> Gage;
    Ref<GameObject> ClearEffect, NewFlg;
    FIELDS(Detail, Parameter, Now, Gage, ClearEffect, NewFlg)

    void Setting(const Mirror::CharacterBonusData::Data& bonus);
};

/// The name of a home.
class CharacterBonusLabelNode : public IconBase {
public:
    Ref<TextExpansion> Label;
    FIELDS_OF(IconBase, Label)
};

/// What the ranks of friends with the same home bring to everybody: a page for each home.
class CharacterBonusDialog : public SceneBase {
public:
    static constexpr const char* TAG = "CharacterBonusDialog";

    Ref<FixedScrollRect> LabelFixedScroll;
    Ref<IconScrollList> LableIconScroll;
    Ref<DotPagenation> LabelDotPagenation;
    Ref<TabButtonGroup> TabButton; // bonuses to come, and those that count
    Ref<GameObject> TabNewIcon;
    Ref<ScrollRect> scroll;
    Ref<CharacterBonusBodyNode> Bonus;
    Ref<GameObject> NoneLabel;
    FIELDS_OF(SceneBase, LabelFixedScroll, LableIconScroll, LabelDotPagenation, TabButton, TabNewIcon, scroll, Bonus,
              NoneLabel)
    OPERATIONS(OnTabChange, OnLArrow, OnRArrow)

    Routine Load() override;
    void OnTabChange(int tab);
    void OnLArrow() { LabelFixedScroll->ForceBack(); }
    void OnRArrow() { LabelFixedScroll->ForceNext(); }

private:
    void UpdateNode();

    Rows<CharacterBonusBodyNode> nodes;
    std::vector<std::int32_t> categories;
    bool isClearTab = false;
    std::int32_t seenCategory = -1; // whose new bonuses the player has in view
};
