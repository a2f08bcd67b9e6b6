#include "shell/widgets/FixedScrollRect.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/ui/Raycast.hpp"
#include "shell/chrome/Easing.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

#include <algorithm>
#include <cmath>
#include <optional>

void FixedScrollRect::Awake() {
    movementType = MovementType::Unrestricted;
    inertia = false;
    const std::vector<IconScrollList*> found = GetGameObject().GetInChildren<IconScrollList>(true);
    if (found.empty())
        throw std::runtime_error("a paged scroll view without a list: " + GetGameObject().Name());
    list = found.front();
}

void FixedScrollRect::Update() {
    if (list->invalidScroll_)
        horizontal = vertical = false;
    if (IsMoving()) {
        dragSeconds += Clock().UnscaledDeltaTime();
        return;
    }
    autoSeconds += Clock().DeltaTime();
    if (list->isAuto_ && autoSeconds > list->autoTime_) {
        autoSeconds = 0;
        ForceNext();
    }
}

void FixedScrollRect::LateUpdate() {
    ScrollRect::LateUpdate();
    if (!IsMoving())
        return;
    if (!list->isLoop_)
        list->SetAnchoredPosition(std::clamp(Position(), PlaceOf(LastPage()), 0.0f));
    PageUpdate();
}

void FixedScrollRect::OnDisable() {
    const bool wasMoving = IsMoving();
    ScrollRect::OnDisable();
    if (!wasMoving || !list) // at the end of the game it goes first
        return;
    StopCoroutine(scrollProc);
    list->SetAnchoredPosition(std::nearbyint(Position() / list->ItemDistance()) * list->ItemDistance());
    ScrollEnd();
}

/// No page turns by itself under a finger: its tap would be lost.
void FixedScrollRect::OnTouch(const PointerEvent& event) {
    ScrollRect::OnTouch(event);
    autoSeconds = 0;
}

void FixedScrollRect::OnBeginDrag(const PointerEvent& event) {
    StopCoroutine(scrollProc);
    if (!std::exchange(isScroll, false))
        scrollStartEvent();
    dragSeconds = 0;
    ScrollRect::OnBeginDrag(event);
}

void FixedScrollRect::OnEndDrag(const PointerEvent& event) {
    constexpr float FLICK_SECONDS = 0.2f, FLICK_WAY = 10, PART_OF_PAGE = 0.3f;
    if (!IsDragging())
        return;
    ScrollRect::OnEndDrag(event);
    const std::optional<Vector2> start = PlaceOn(GetTransform(), event.pressPosition);
    const std::optional<Vector2> end = PlaceOn(GetTransform(), event.position);
    const Vector2 moved = start && end ? *end - *start : Vector2();
    const float way = list->direction_ == IconScrollList::Direction::Horizon ? moved.x : -moved.y;
    const bool isFlick = dragSeconds < FLICK_SECONDS && std::abs(way) > FLICK_WAY && !isFlickNg;
    const float enough = isFlick ? 0 : list->ItemDistance() * PART_OF_PAGE;
    Settle(way < -enough || (way > 0 && way < enough));
}

void FixedScrollRect::Settle(bool isForward) {
    constexpr float ROUNDING = 0.001f;
    const float line = -Position() / list->ItemDistance();
    const int next = static_cast<int>(isForward ? std::ceil(line - ROUNDING) : std::floor(line + ROUNDING));
    BeginScroll();
    scrollProc = StartCoroutine(SettleProc(next));
}

float FixedScrollRect::PlaceOf(int line) const {
    const int present = list->isLoop_ ? line : std::clamp(line, 0, std::max(LastPage(), 0));
    return -list->ItemDistance() * static_cast<float>(present);
}

Routine FixedScrollRect::SettleProc(int line) {
    constexpr float POWER = 8, LAST_POWER = 12, NEAR = 15, REST = 0.1f;
    for (float step = 100; std::abs(step) > REST;) {
        const float power = std::abs(step) < NEAR ? LAST_POWER : POWER;
        step = (PlaceOf(line) - Position()) * std::min(power * Clock().DeltaTime(), 1.0f);
        list->SetAnchoredPosition(Position() + step);
        co_yield NextFrame;
    }
    list->SetAnchoredPosition(PlaceOf(line));
    ScrollEnd();
}

void FixedScrollRect::ForceNo(int no) {
    int pages = no - list->Page();
    if (list->isLoop_ && std::abs(pages) > list->iconMax / 2)
        pages += pages < 0 ? list->iconMax : -list->iconMax;
    Turn(pages);
}

void FixedScrollRect::Turn(int pages) {
    const int page = list->Page() + pages;
    const bool isThere = list->isLoop_ || (page >= 0 && page <= LastPage());
    if (IsMoving() || list->iconMax < 2 || pages == 0 || !isThere)
        return;
    scrollStartEvent();
    BeginScroll();
    scrollProc = StartCoroutine(TurnProc(pages));
}

Routine FixedScrollRect::TurnProc(int pages) {
    constexpr float DURATION = 0.3f;
    std::optional<InputHold> hold;
    if (!list->isAuto_)
        hold.emplace();
    const float start = Position();
    const int line = static_cast<int>(std::nearbyint(-start / list->ItemDistance())) + pages;
    for (float rest = DURATION; rest > 0; rest -= Clock().DeltaTime()) {
        list->SetAnchoredPosition(Easing::ease(Easing::time(rest, DURATION), start, PlaceOf(line)));
        co_yield NextFrame;
    }
    list->SetAnchoredPosition(PlaceOf(line));
    ScrollEnd();
}

void FixedScrollRect::SetScrollEvent(Callback start, Callback end) {
    scrollStartEvent = std::move(start);
    scrollEndEvent = std::move(end);
}

void FixedScrollRect::BeginScroll() {
    isScroll = true;
    ButtonEnable(false);
}

void FixedScrollRect::ScrollEnd() {
    isScroll = false;
    autoSeconds = 0;
    ButtonEnable(true);
    PageUpdate();
    scrollEndEvent();
}

void FixedScrollRect::PageUpdate() {
    const int count = std::max(list->iconMax, 1);
    const int line = static_cast<int>(std::nearbyint(-Position() / list->ItemDistance()));
    const int page = list->isLoop_ ? (line % count + count) % count : std::clamp(line, 0, count - 1);
    if (page == list->Page())
        return;
    list->SetPage(page);
    list->NotePageChange();
    if (list->seType_ == IconScrollList::SeType::Flick && list->direction_ == IconScrollList::Direction::Horizon)
        GeneralRoot::Instance()->PlaySe(SystemSound::sys_scroll_side);
}

/// A page that moves takes no taps. Buttons know themselves whether they have a touch area.
void FixedScrollRect::ButtonEnable(bool value) {
    for (ButtonExpansion* const button : list->GetGameObject().GetInChildren<ButtonExpansion>(true))
        button->SetEnabled(value);
    for (ImageCast* const area : list->GetGameObject().GetInChildren<ImageCast>(true))
        if (!area->GetGameObject().GetInParent<ButtonExpansion>())
            area->SetEnabled(value);
}
