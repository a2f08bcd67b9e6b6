#pragma once

#include "engine/ui/ScrollRect.hpp"

/// Beside a scroll view: lets it scroll only along the axes on which its contents are larger than the view.
class ScrollRectChecker : public Component {
public:
    bool isUpdateCheck = false; // in every frame
    FIELDS(isUpdateCheck)

    void Start() override;
    void Update() override;

    /// For whoever has changed the contents.
    void Initialize();
    /// Contents that fit again glide back to their place when it is an update.
    void ScrollUpdate(bool isUpdate = true);
    /// Puts the contents back to their place at once.
    void Reset();
    void SetScrollComponent();
    bool isScroll() const { return scrollView && (scrollView->horizontal || scrollView->vertical); }

private:
    void Check(Axis axis, bool isUpdate);
    Routine GlideBack();

    Ref<ScrollRect> scrollView;
    bool isDefaultHorizon = false, isDefaultVertical = false;
    Vector3 defaultContentPosition;
    RoutineHandle scrollUpdateProc;
};
