#pragma once

#include "shell/widgets/CountUp.hpp"

/// Shows how much stronger something has become.
class CombatUpWindow : public Component {
public:
    Ref<NumberSprite> beforeNum, addNum;
    Ref<CountUp> afterNum;
    Ref<CanvasGroup> addNumGroup; // the difference, once the count has ended
    FIELDS(beforeNum, afterNum, addNumGroup, addNum)

    void Setup(std::int32_t beforeCombat, std::int32_t afterCombat);
    /// Until the new value is reached, or the screen is tapped.
    Routine CountupCombatProc();

private:
    std::int32_t before = 0, after = 0;
};
