#include "shell/widgets/InfiniteScroll.hpp"

#include "engine/core/Instantiate.hpp"

#include <algorithm>
#include <cmath>

void InfiniteScroll::Initialize(int newLimit) {
    limit = newLimit;
    ScrollRect& view = *GetGameObject().GetInParent<ScrollRect>();
    view.horizontal = direction == Direction::Horizontal;
    view.vertical = !view.horizontal;
    view.content = &GetTransform();
    view.movementType = limit > 0 ? MovementType::Elastic : MovementType::Unrestricted;
    if (limit > 0)
        Along(GetTransform().sizeDelta, ScrollAxis()) = ItemScale() * static_cast<float>(limit);
    itemPrototype->SetActive(false);
    while (static_cast<int>(items.size()) < instantateItemCount)
        items.emplace_back(&Instantiate(*itemPrototype, GetGameObject()));
    SetAnchoredPosition(0);
    currentItemNo = 0;
    for (int number = 0; number < instantateItemCount; number++)
        Fill(number);
    LateUpdate();
}

void InfiniteScroll::LateUpdate() {
    if (items.empty())
        return;
    constexpr float SLACK = 0.5f; // a small move changes nothing
    const float line = -AnchoredPosition() / ItemScale();
    const float before = static_cast<float>(limit > 0 ? 1 : (instantateItemCount - 1) / 2);
    MoveTo(std::clamp(currentItemNo, static_cast<int>(std::ceil(line - before - SLACK)),
                      static_cast<int>(std::floor(line - before + SLACK))));
}

/// However far it goes, each copy is filled once.
void InfiniteScroll::MoveTo(int first) {
    const int last = std::exchange(currentItemNo, first);
    for (int number = first; number < first + instantateItemCount; number++)
        if (number < last || number >= last + instantateItemCount)
            Fill(number);
}

GameObject& InfiniteScroll::ItemOf(int number) const {
    const int count = static_cast<int>(items.size());
    return *items.at(static_cast<std::size_t>((number % count + count) % count));
}

void InfiniteScroll::Fill(int number) {
    GameObject& item = ItemOf(number);
    const float way = ItemScale() * static_cast<float>(number);
    Vector3& place = item.GetTransform().anchoredPosition;
    place = itemPrototype->GetTransform().anchoredPosition;
    (direction == Direction::Horizontal ? place.x : place.y) += direction == Direction::Horizontal ? way : -way;
    item.SetActive(limit == 0 || (number >= 0 && number < limit));
    if (item.Active())
        onUpdateItem(number, item);
}

float InfiniteScroll::AnchoredPosition() const {
    const Vector3 position = GetTransform().anchoredPosition;
    return direction == Direction::Horizontal ? position.x : -position.y;
}

void InfiniteScroll::SetAnchoredPosition(float value) {
    Vector3& position = GetTransform().anchoredPosition;
    (direction == Direction::Horizontal ? position.x : position.y) =
        direction == Direction::Horizontal ? value : -value;
}

int InfiniteScroll::CenterNumber() const {
    const int nearest = static_cast<int>(std::nearbyint(-AnchoredPosition() / ItemScale()));
    return std::clamp(nearest, currentItemNo, currentItemNo + instantateItemCount - 1);
}

float InfiniteScroll::GetDifference(const GameObject& item) const {
    for (int number = currentItemNo; number < currentItemNo + instantateItemCount; number++)
        if (&ItemOf(number) == &item)
            return static_cast<float>(CenterNumber() - number) * ItemScale();
    return 0;
}
