#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Asks with how many the player wants to play. So far only developers come here.
class ModeSelect : public SceneBase {
public:
    static constexpr const char* TAG = "ModeSelect";

    Ref<ButtonExpansion> multiPlayButton, singlePlayButton;
    FIELDS_OF(SceneBase, multiPlayButton, singlePlayButton)
    OPERATIONS(onPushMultiPlay, onPushSinglePlay)

    void onPushMultiPlay();
    void onPushSinglePlay() {} // there is nothing yet that one plays alone
};
