#pragma once

#include "engine/ui/ScrollRect.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// A scroll view that rests only on the pages of the list in it. A quick flick turns one page, a slow drag as many as
/// it passes; buttons and the time turn pages too.
class FixedScrollRect : public ScrollRect {
public:
    FIELDS_OF(ScrollRect)
    OPERATIONS(ForceNext, ForceBack)

    void Awake() override;
    void Update() override;
    void LateUpdate() override;
    void OnDisable() override;
    void OnTouch(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    // Refused while it moves, and beyond the ends of a list that does not loop
    void ForceNext() { Turn(1); }
    void ForceBack() { Turn(-1); }
    /// By the shorter way when the list loops.
    void ForceNo(int no);

    int NowPage() const { return list->Page(); }
    int LastPage() const { return list->iconMax - 1; }
    bool IsMoving() const { return IsDragging() || isScroll; }
    void SetFlickNg(bool value) { isFlickNg = value; }
    void SetScrollEvent(Callback start, Callback end);

private:
    float Position() const { return list->AnchoredPosition(); }
    void Turn(int pages);
    void Settle(bool isForward);
    /// Of a line of the list, which goes on beyond its pages when it loops. Else the last page stands for those that
    /// have gone meanwhile.
    float PlaceOf(int line) const;
    Routine SettleProc(int line);
    Routine TurnProc(int pages);
    void BeginScroll();
    void ScrollEnd();
    void PageUpdate();
    void ButtonEnable(bool value);

    Ref<IconScrollList> list;
    bool isScroll = false; // by itself
    bool isFlickNg = false;
    float dragSeconds = 0, autoSeconds = 0;
    Callback scrollStartEvent, scrollEndEvent;
    RoutineHandle scrollProc;
};
