#include "shell/widgets/IconScrollList.hpp"

#include "engine/core/Instantiate.hpp"
#include "engine/core/Log.hpp"
#include "engine/ui/ScrollRect.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr int LINES_BEYOND = 2; // at most so many lie before the view, so that a small move changes nothing
// So many are made while a screen is loaded: a long list, or one of large pages, must hold up no frame.
constexpr int ICONS_A_FRAME = 12, PAGES_A_FRAME = 1;

}

void IconScrollList::Awake() {
    if (item.name.empty() || instantateItemCount < 1)
        return; // the scene is not designed yet
    AddIcon(Instantiate(item, GetGameObject()));
}

void IconScrollList::AddIcon(IconBase& icon) {
    icon.GetGameObject().SetName(std::to_string(iconBaseList.size()));
    Transform& place = icon.GetTransform();
    place.anchorMin = place.anchorMax = place.pivot = {0, verticalReverseFlag_ ? 0.0f : 1.0f};
    iconBaseList.push_back(&icon);
}

/// All icons are there once the first entry is shown. A tall screen shows more lines than the list was made for.
void IconScrollList::FillView() {
    if (iconBaseList.empty())
        return;
    const bool hasPages = direction_ == Direction::Horizon;
    const int next = hasPages ? PAGES_A_FRAME : ICONS_A_FRAME;
    const int made = isSetUp ? instantateItemCount : int(iconBaseList.size()) + next;
    while (int(iconBaseList.size()) < std::min(made, instantateItemCount))
        AddIcon(Instantiate(*iconBaseList[0], GetGameObject())); // which is still empty
    if (!isSetUp || hasPages || ItemDistance() <= 0)
        return;
    const float view = GetGameObject().Parent()->GetTransform().Size().y;
    const int entries = (iconMax + rowCount - 1) / rowCount;
    const int needed = std::min(static_cast<int>(std::ceil(view / ItemDistance())) + LINES_BEYOND, entries);
    for (int line = LineCount(); line < needed; line++) {
        for (int across = 0; across < rowCount; across++)
            AddIcon(Instantiate(item, GetGameObject()));
        FillLine(line);
    }
}

void IconScrollList::LateUpdate() {
    isSetUp ? ItemUpdate() : FillView();
    if (std::exchange(isPageChangeEvent, false))
        pageChangeEvent();
}

void IconScrollList::Initialize() {
    ItemSetup();
    PageSetting(startPage, isAuto_);
    ItemUpdate();
}

void IconScrollList::PageSetting(int newPage, bool isAuto) {
    isAuto_ = isAuto;
    page = newPage;
    SetAnchoredPosition(-ItemDistance() * static_cast<float>(page));
}

void IconScrollList::GoTo(int entry) {
    if (const int lastLine = (iconMax - 1) / rowCount; lastLine > 0)
        GetGameObject().GetInParent<ScrollRect>()->SetNormalizedPosition(
            Axis::Vertical, 1 - static_cast<float>(entry / rowCount) / static_cast<float>(lastLine));
}

void IconScrollList::SetPageChangeEvent(Callback event) {
    pageChangeEvent = std::move(event);
    isPageChangeEvent = false;
}

void IconScrollList::ItemSetup(bool isPositionReset) {
    if (isPositionReset) {
        if (ScrollRect* const view = GetGameObject().GetInParent<ScrollRect>())
            view->StopMovement(); // else a flick runs on in the new entries
        SetAnchoredPosition(0);
        page = 0;
        firstLine = 0;
    }
    if (!std::exchange(isSetUp, true))
        FillView();
    Controller().OnPostSetupItems();
    ComeBackToEntries();
    for (int line = 0; line < LineCount(); line++)
        FillLine(line);
    ItemUpdate();
    if (scrollChecker)
        scrollChecker->Initialize();
}

/// Whoever looked at entries that have gone sees the last ones.
void IconScrollList::ComeBackToEntries() {
    if (isLoop_)
        return;
    const int lines = (iconMax + rowCount - 1) / rowCount;
    const float last = -ItemDistance() * static_cast<float>(std::max(lines - 1, 0));
    if (AnchoredPosition() < last)
        SetAnchoredPosition(last);
}

void IconScrollList::ItemUpdate() {
    const float distance = ItemDistance();
    if (distance <= 0 || iconBaseList.empty())
        return;
    FillView();
    const float before = (OffsetDistance() - AnchoredPosition()) / distance - static_cast<float>(scrollOffsetCount_);
    const int lowest = static_cast<int>(std::ceil(before - static_cast<float>(LINES_BEYOND)));
    const int highest = static_cast<int>(std::floor(before));
    MoveLines(std::clamp(firstLine, lowest, highest) - firstLine);
}

/// However far it goes, each icon is filled once.
void IconScrollList::MoveLines(int count) {
    const int lines = LineCount(), moved = std::min(std::abs(count), lines);
    firstLine += count;
    if (count > 0) {
        std::ranges::rotate(iconBaseList, iconBaseList.begin() + moved * rowCount);
        for (int line = lines - moved; line < lines; line++)
            FillLine(line);
    } else if (count < 0) {
        std::ranges::rotate(iconBaseList, iconBaseList.end() - moved * rowCount);
        for (int line = 0; line < moved; line++)
            FillLine(line);
    }
}

void IconScrollList::FillLine(int line) {
    ScrollListSetup& controller = Controller();
    for (int across = 0; across < rowCount; across++) {
        IconBase& icon = *iconBaseList[static_cast<std::size_t>(line * rowCount + across)];
        const auto along = static_cast<float>(firstLine + line);
        const Vector2 cells = direction_ == Direction::Horizon ? Vector2{along, static_cast<float>(across)}
                                                               : Vector2{static_cast<float>(across), along};
        Vector2 place = cells * ItemScale * Vector2{1, -1} + offset_;
        if (direction_ == Direction::Vertical && verticalReverseFlag_)
            place.y = -place.y;
        icon.GetTransform().anchoredPosition = place;
        Guard(GetGameObject().Name(), // one that can't be shown costs none of the others
              [&] { controller.OnUpdateItem((firstLine + line) * rowCount + across, icon); });
    }
}

IconBase& IconScrollList::GetCurrentItem() const {
    const int index = (iconMax + page - CurrentItemNo() % iconMax) % iconMax;
    return *iconBaseList.at(static_cast<std::size_t>(index));
}

float IconScrollList::AnchoredPosition() const {
    const Vector3 position = GetTransform().anchoredPosition;
    if (direction_ == Direction::Horizon)
        return position.x;
    return verticalReverseFlag_ ? position.y : -position.y;
}

void IconScrollList::SetAnchoredPosition(float value) {
    if (direction_ == Direction::Horizon)
        GetTransform().anchoredPosition = Vector2{value, 0};
    else
        GetTransform().anchoredPosition = Vector2{0, verticalReverseFlag_ ? value : -value};
}

ScrollListSetup& IconScrollList::Controller() const {
    if (auto* const found = GetGameObject().Get<ScrollListSetup>())
        return *found;
    throw std::runtime_error("nothing fills the list " + GetGameObject().Name());
}
