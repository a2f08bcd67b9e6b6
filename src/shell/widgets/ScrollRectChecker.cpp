#include "shell/widgets/ScrollRectChecker.hpp"

#include "engine/core/FrameClock.hpp"
#include "shell/chrome/Easing.hpp"

void ScrollRectChecker::Start() {
    SetScrollComponent();
}

void ScrollRectChecker::Update() {
    if (isUpdateCheck)
        ScrollUpdate();
}

void ScrollRectChecker::SetScrollComponent() {
    if (scrollView)
        return;
    scrollView = GetGameObject().Get<ScrollRect>();
    isDefaultHorizon = scrollView->horizontal;
    isDefaultVertical = scrollView->vertical;
    defaultContentPosition = scrollView->content->anchoredPosition;
}

void ScrollRectChecker::Initialize() {
    if (!GetGameObject().Active())
        return;
    SetScrollComponent();
    ScrollUpdate(false);
}

void ScrollRectChecker::ScrollUpdate(bool isUpdate) {
    if (isDefaultHorizon)
        Check(Axis::Horizontal, isUpdate);
    if (isDefaultVertical)
        Check(Axis::Vertical, isUpdate);
    scrollView->SetEnabled(isScroll());
}

void ScrollRectChecker::Check(Axis axis, bool isUpdate) {
    bool& isAllowed = axis == Axis::Horizontal ? scrollView->horizontal : scrollView->vertical;
    const bool isLarger = Along(scrollView->content->Size(), axis) > Along(GetTransform().Size(), axis);
    const bool hasChanged = std::exchange(isAllowed, isLarger) != isLarger;
    if (axis == Axis::Vertical && scrollView->verticalScrollbar)
        scrollView->verticalScrollbar->GetGameObject().SetActive(isLarger);
    if (isLarger || !hasChanged)
        return;
    StopCoroutine(scrollUpdateProc);
    if (isUpdate)
        scrollUpdateProc = StartCoroutine(GlideBack());
    else
        Reset();
}

Routine ScrollRectChecker::GlideBack() {
    constexpr float DURATION = 0.2f;
    const Vector3 start = scrollView->content->anchoredPosition;
    for (float rest = DURATION; rest > 0; rest -= Clock().DeltaTime()) {
        const float progress = Easing::ease(Easing::time(rest, DURATION));
        scrollView->content->anchoredPosition = start + (defaultContentPosition - start) * progress;
        co_yield NextFrame;
    }
    Reset();
}

void ScrollRectChecker::Reset() {
    scrollView->content->anchoredPosition = defaultContentPosition;
}
