#include "engine/ui/LayoutGroup.hpp"

#include "engine/Application.hpp"

#include <algorithm>
#include <cmath>

namespace {

float& ComponentOf(Vector2& vector, Axis axis) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}

float Along(Vector2 vector, Axis axis) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}

std::size_t IndexOf(Axis axis) {
    return static_cast<std::size_t>(axis);
}

void SetSizeAlong(Transform& transform, Axis axis, float size) {
    Vector2 changed = transform.Size();
    ComponentOf(changed, axis) = size;
    transform.SetSize(changed);
}

/// From the left or the top edge of the parent.
void PlaceAlong(Transform& transform, Axis axis, float place) {
    const float edge = axis == Axis::Horizontal ? 0.0f : 1.0f;
    const float size = Along(transform.Size(), axis);
    ComponentOf(transform.anchorMin, axis) = edge;
    ComponentOf(transform.anchorMax, axis) = edge;
    SetSizeAlong(transform, axis, size);
    const float pivot = Along(transform.pivot, axis);
    if (axis == Axis::Horizontal)
        transform.anchoredPosition.x = place + size * pivot;
    else
        transform.anchoredPosition.y = -(place + size * (1 - pivot));
}

}

void LayoutElement::Overrule(Axis axis, LayoutSize& size) const {
    const bool isWidth = axis == Axis::Horizontal;
    const auto overrule = [](float wanted, float& value) {
        if (wanted >= 0)
            value = wanted;
    };
    overrule(isWidth ? minWidth : minHeight, size.min);
    overrule(isWidth ? preferredWidth : preferredHeight, size.preferred);
    overrule(isWidth ? flexibleWidth : flexibleHeight, size.flexible);
}

LayoutSize WantedSize(const GameObject& object, Axis axis) {
    LayoutSize size;
    for (const auto& component : object.Components()) {
        if (!component->Enabled())
            continue;
        if (const auto* source = dynamic_cast<const LayoutSource*>(component.get())) {
            const LayoutSize wanted = source->WantedSize(axis);
            size = {std::max(size.min, wanted.min), std::max(size.preferred, wanted.preferred),
                    std::max(size.flexible, wanted.flexible)};
        }
    }
    if (const LayoutElement* element = object.Get<LayoutElement>(); element && element->Enabled())
        element->Overrule(axis, size);
    size.preferred = std::max(size.preferred, size.min);
    return size;
}

void LayoutController::OnEnable() {
    Application::Current().GetLayout().Add(*this);
}

void LayoutController::OnDisable() {
    Application::Current().GetLayout().Remove(*this);
}

bool LayoutController::Written::Differs(std::size_t index, float place, float size) {
    if (index >= values.size())
        values.resize(index + 1, {NAN, NAN});
    const Vector2 value{place, size};
    return std::exchange(values[index], value) != value;
}

const std::vector<Transform*>& LayoutGroup::CollectChildren() const {
    children.clear();
    for (const auto& child : GetGameObject().Children()) {
        const LayoutElement* const element = child->Get<LayoutElement>();
        if (child->Active() && !child->IsDestroyed() && !(element && element->ignoreLayout))
            children.push_back(&child->GetTransform());
    }
    return children;
}

float LayoutGroup::PaddingAlong(Axis axis) const {
    return axis == Axis::Horizontal ? padding.left + padding.right : padding.top + padding.bottom;
}

float LayoutGroup::PaddingBefore(Axis axis) const {
    return axis == Axis::Horizontal ? padding.left : padding.top;
}

float LayoutGroup::InnerSize(Axis axis) const {
    return Along(GetTransform().Size(), axis) - PaddingAlong(axis);
}

void LayoutGroup::Place(std::size_t index, Axis axis, float place, float size) {
    Transform& child = *children[index];
    const float identity = static_cast<float>(child.InstanceId()); // another child at the same place is news too
    const bool isNewChild = written[IndexOf(axis)].Differs(2 * index, identity, 0);
    if (!written[IndexOf(axis)].Differs(2 * index + 1, place, size) && !isNewChild)
        return;
    if (size >= 0)
        SetSizeAlong(child, axis, size);
    PlaceAlong(child, axis, place);
}

LayoutSize LineLayoutGroup::SizeOfChild(const Transform& child, Axis axis) const {
    LayoutSize size = ::WantedSize(child.GetGameObject(), axis);
    if (!Controls(axis))
        size.min = size.preferred = Along(child.Size(), axis);
    if (Expands(axis))
        size.flexible = std::max(size.flexible, 1.0f);
    return size;
}

LayoutSize LineLayoutGroup::WantedSize(Axis axis) const {
    const bool isAlong = axis == line;
    const std::vector<Transform*>& lined = CollectChildren();
    LayoutSize sum;
    for (const Transform* child : lined) {
        const LayoutSize size = SizeOfChild(*child, axis);
        sum.min = isAlong ? sum.min + size.min : std::max(sum.min, size.min);
        sum.preferred = isAlong ? sum.preferred + size.preferred : std::max(sum.preferred, size.preferred);
        sum.flexible = isAlong ? sum.flexible + size.flexible : std::max(sum.flexible, size.flexible);
    }
    const float gaps = isAlong && !lined.empty() ? spacing * static_cast<float>(lined.size() - 1) : 0;
    sum.min += PaddingAlong(axis) + gaps;
    sum.preferred += PaddingAlong(axis) + gaps;
    return sum;
}

void LineLayoutGroup::Apply(Axis axis) {
    if (axis == line)
        ApplyAlong(axis);
    else
        ApplyAcross(axis);
}

/// Every child gets its least size, then its share of the preferred one, then of what is left over.
void LineLayoutGroup::ApplyAlong(Axis axis) {
    const LayoutSize wanted = WantedSize(axis);
    const float available = InnerSize(axis) + PaddingAlong(axis);
    const float range = wanted.preferred - wanted.min;
    const float ratio = range > 0 ? std::clamp((available - wanted.min) / range, 0.0f, 1.0f) : 1;
    const float surplus = std::max(available - wanted.preferred, 0.0f);
    const float flexibleUnit = wanted.flexible > 0 ? surplus / wanted.flexible : 0;
    const float unused = wanted.flexible > 0 ? 0 : surplus;

    const std::vector<Transform*>& lined = CollectChildren();
    float place = PaddingBefore(axis) + unused * AlignmentAlong(childAlignment, axis);
    for (std::size_t i = 0; i < lined.size(); i++) {
        const std::size_t index = reverseArrangement ? lined.size() - 1 - i : i;
        const LayoutSize size = SizeOfChild(*lined[index], axis);
        const float given = size.min + (size.preferred - size.min) * ratio + size.flexible * flexibleUnit;
        if (Controls(axis)) {
            Place(index, axis, place, given);
        } else {
            const float own = Along(lined[index]->Size(), axis);
            Place(index, axis, place + (given - own) * AlignmentAlong(childAlignment, axis));
        }
        place += given + spacing;
    }
}

void LineLayoutGroup::ApplyAcross(Axis axis) {
    const std::vector<Transform*>& lined = CollectChildren();
    const float available = InnerSize(axis);
    for (std::size_t i = 0; i < lined.size(); i++) {
        const LayoutSize size = SizeOfChild(*lined[i], axis);
        const float longest = size.flexible > 0 ? available : size.preferred;
        const float given = std::max(std::min(available, longest), size.min);
        const float shown = Controls(axis) ? given : Along(lined[i]->Size(), axis);
        const float place = PaddingBefore(axis) + (available - shown) * AlignmentAlong(childAlignment, axis);
        Place(i, axis, place, Controls(axis) ? given : -1);
    }
}

std::size_t GridLayoutGroup::ColumnCount() const {
    if (columns > 0)
        return static_cast<std::size_t>(columns);
    const float fitting = (InnerSize(Axis::Horizontal) + spacing.x + 0.001f) / (cellSize.x + spacing.x);
    return static_cast<std::size_t>(std::max(fitting, 1.0f));
}

LayoutSize GridLayoutGroup::WantedSize(Axis axis) const {
    const std::size_t count = CollectChildren().size();
    const std::size_t perRow = ColumnCount();
    const std::size_t cells = axis == Axis::Horizontal ? std::min(perRow, count) : (count + perRow - 1) / perRow;
    const float gaps = cells > 0 ? static_cast<float>(cells - 1) * Along(spacing, axis) : 0;
    const float size = static_cast<float>(cells) * Along(cellSize, axis) + gaps + PaddingAlong(axis);
    const bool wraps = axis == Axis::Horizontal && columns == 0;
    return {wraps ? Along(cellSize, axis) + PaddingAlong(axis) : size, size, 0};
}

void GridLayoutGroup::Apply(Axis axis) {
    const std::vector<Transform*>& cells = CollectChildren();
    const std::size_t perRow = ColumnCount();
    const float unused = InnerSize(axis) + PaddingAlong(axis) - WantedSize(axis).preferred;
    const float start = PaddingBefore(axis) + std::max(unused, 0.0f) * AlignmentAlong(childAlignment, axis);
    for (std::size_t i = 0; i < cells.size(); i++) {
        const std::size_t place = axis == Axis::Horizontal ? i % perRow : i / perRow;
        const float step = Along(cellSize, axis) + Along(spacing, axis);
        Place(i, axis, start + static_cast<float>(place) * step, Along(cellSize, axis));
    }
}

void ContentSizeFitter::Apply(Axis axis) {
    const FitMode mode = axis == Axis::Horizontal ? horizontalFit : verticalFit;
    if (mode == FitMode::Unconstrained)
        return written[IndexOf(axis)].Forget();
    const LayoutSize wanted = WantedSize(GetGameObject(), axis);
    const float size = mode == FitMode::MinSize ? wanted.min : wanted.preferred;
    if (written[IndexOf(axis)].Differs(0, 0, size))
        SetSizeAlong(GetTransform(), axis, size);
}
