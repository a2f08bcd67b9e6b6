#pragma once

#include "engine/ui/Toolkit.hpp"

/// Leads from home to the beginners' missions, as long as the player has one.
class MissionBeginnerNotice : public Component {
public:
    OPERATIONS(OnSelect)

    void Setting();
    void OnSelect();
};
