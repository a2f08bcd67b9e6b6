#pragma once

#include "engine/core/GameObject.hpp"

#include <functional>
#include <string>

/// Lets an illustration move or stand still. It shows what the next click does.
class CharacterAnimationLoopButton : public Component {
public:
    Maybe<GameObject> charaAnimSwitch;
    std::string charaAnimSwitchPicPlay, charaAnimSwitchPicStop;
    FIELDS(charaAnimSwitch, charaAnimSwitchPicPlay, charaAnimSwitchPicStop)
    OPERATIONS(OnClick)

    std::function<void(bool isLoop)> mClickEvent;
    bool mIsLoop = false; // set while the loop is stopped

    void Setting(bool isLoop, std::function<void(bool isLoop)> clickEvent);
    void refectCharaAnimationPlayLoopButton(bool isStopped);
    void OnClick();
};
