#include "graphics/illustration/CharacterAnimationLoopButton.hpp"

#include "engine/ui/Image.hpp"

void CharacterAnimationLoopButton::Setting(bool isLoop, std::function<void(bool isLoop)> clickEvent) {
    mClickEvent = std::move(clickEvent);
    mIsLoop = !isLoop;
    refectCharaAnimationPlayLoopButton(mIsLoop);
}

void CharacterAnimationLoopButton::refectCharaAnimationPlayLoopButton(bool isStopped) {
    const std::string& sprite = isStopped ? charaAnimSwitchPicPlay : charaAnimSwitchPicStop;
    if (!charaAnimSwitch || sprite.empty())
        return;
    if (const std::vector<Image*> images = charaAnimSwitch->GetInChildren<Image>(true); !images.empty())
        images.front()->sprite = sprite;
}

void CharacterAnimationLoopButton::OnClick() {
    const bool starts = mIsLoop;
    mIsLoop = !starts;
    refectCharaAnimationPlayLoopButton(mIsLoop);
    if (mClickEvent)
        mClickEvent(starts);
}
