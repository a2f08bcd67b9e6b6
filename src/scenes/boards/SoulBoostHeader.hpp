#pragma once

#include "engine/core/Rows.hpp"
#include "rules/equipment/NvBoostTempData.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

class SoulBoostBoard;

/// A class of the character as a small kite, with how much of its board is open.
class SoulBoostBoardIcon : public Component {
public:
    using BoostInfo = NvBoostTempData::UnitInfo::BoostInfo;

    Ref<ButtonExpansion> Button;
    Ref<Image> Kite;
    Ref<TextExpansion> ProgressText;
    Ref<GameObject> Chosen, CompleteBadge;
    FIELDS(Button, Kite, ProgressText, Chosen, CompleteBadge)

    void Setting(const BoostInfo& board, Color color, bool isSelected, Callback selectBoardEvent);
};

/// The classes of the character, and which one's board is shown.
class SoulBoostHeader : public Component {
public:
    Ref<TextExpansion> ClassName, PanelCount;
    std::array<Ref<ButtonExpansion>, 2> ArrowButton;
    Ref<SoulBoostBoardIcon> BoardIcon; // the first; the others are made from it
    FIELDS(ClassName, PanelCount, ArrowButton, BoardIcon)
    OPERATIONS(OnLeft, OnRight)

    Callback selectBoardEvent;

    void Setup(const SoulBoostBoard& board);
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }

private:
    void Turn(int way);
    void Select(std::int32_t classId);

    Rows<SoulBoostBoardIcon> icons;
};
