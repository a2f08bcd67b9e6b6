#pragma once

#include "rules/story/StoryDefinitions.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// How near the player is to the hardest battle of his ranking event, which has to be earned.
class StoryExGauge : public Component {
public:
    Ref<GameObject> exGaugeObj, exAppearObj; // on the way, and once it is open
    Ref<CommonGage> exGauge;
    Ref<TextExpansion> percentText;
    FIELDS(exGaugeObj, exGauge, percentText, exAppearObj)

    void MadeUp();
    /// Hidden in all other parts of the story, and where the event has no such battle.
    void Setup(StoryType type);
    /// Open once there are as many points as it takes; hidden when it takes none.
    void Show(std::int32_t points, std::int32_t max);
};
