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
    std::string throwsIn; // the step that fails
    FIELDS_OF(SceneBase, title, next, ask, openSub, nextTag, replyFrames, isServerDown, asksOnLeave, throwsIn)
    OPERATIONS(OnNext, OnAsk, OnOpenSub)

    void OnNext();
    void OnAsk();
    void OnOpenSub();
    void SetUpScene() override;
    void BeforeLoad(Callback loadEvent) override;
    void Dispose() override;
    Routine ChangeSceneCheckProc() override;

protected:
    void DoneStart() override;
    void DoneEnd() override;
    Routine CommonLoadProc() override;

private:
    void MayThrow(const std::string& step) const;
    Routine RequestProc();
    Routine ReplyProc();
};
