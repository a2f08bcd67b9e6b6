#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// A small screen with three buttons. Its scene file decides where they lead and how the screen behaves.
class SmallScreen : public SceneBase {
public:
    Ref<Text> title;
    Ref<ButtonExpansion> next;
    Ref<ButtonExpansion> ask;
    Ref<ButtonExpansion> openSub;
    std::string nextTag;
    int replyFrames = 1;
    bool isServerDown = false;
    bool asksOnLeave = false;
    FIELDS_OF(SceneBase, title, next, ask, openSub, nextTag, replyFrames, isServerDown, asksOnLeave)
    OPERATIONS(OnNext, OnAsk, OnOpenSub)

    void OnNext();
    void OnAsk();
    void OnOpenSub();
    void SetUpScene() override;
    Routine ChangeSceneCheckProc() override;

protected:
    Routine CommonLoadProc() override;

private:
    Routine RequestProc();
    Routine ReplyProc();
};
