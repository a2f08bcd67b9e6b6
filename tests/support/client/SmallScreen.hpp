#pragma once

#include "scenes/tour/TourScreen.hpp"

/// A tour screen that can also be slow, fail, and refuse to be left.
class SmallScreen : public TourScreen {
public:
    Ref<ButtonExpansion> openSub;
    int replyFrames = 1;
    bool isServerDown = false;
    bool asksOnLeave = false;
    std::string throwsIn; // the step that fails
    FIELDS_OF(TourScreen, openSub, replyFrames, isServerDown, asksOnLeave, throwsIn)
    OPERATIONS_OF(TourScreen, OnOpenSub)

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
