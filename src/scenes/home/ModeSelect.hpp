#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Asks whether the player wants to play alone or against others. Only the second leads on.
class ModeSelect : public SceneBase {
public:
    static constexpr const char* TAG = "ModeSelect";

    std::array<Ref<ButtonExpansion>, 2> buttons; // for others, and alone
    FIELDS_OF(SceneBase, buttons)
    OPERATIONS(onPushMultiPlay)

    void onPushMultiPlay();
};
