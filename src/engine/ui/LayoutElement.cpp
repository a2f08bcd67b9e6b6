#include "engine/ui/LayoutElement.hpp"

#include "engine/core/GameObject.hpp"

#include <algorithm>

void LayoutElement::Overrule(Axis axis, std::optional<LayoutSize>& size) const {
    const bool isWidth = axis == Axis::Horizontal;
    const auto overrule = [&size](float wanted, float LayoutSize::* value) {
        if (wanted < 0)
            return;
        if (!size)
            size.emplace();
        *size.*value = wanted;
    };
    overrule(isWidth ? minWidth : minHeight, &LayoutSize::min);
    overrule(isWidth ? preferredWidth : preferredHeight, &LayoutSize::preferred);
    overrule(isWidth ? flexibleWidth : flexibleHeight, &LayoutSize::flexible);
}

std::optional<LayoutSize> WantedSize(const GameObject& object, Axis axis) {
    std::optional<LayoutSize> size;
    const LayoutElement* element = nullptr;
    for (const auto& component : object.Components()) {
        if (!component->Enabled() || component->IsDestroyed())
            continue;
        if (const auto* source = component->As<LayoutSource>()) {
            const LayoutSize wanted = source->WantedSize(axis), others = size.value_or(LayoutSize());
            size = {std::max(others.min, wanted.min), std::max(others.preferred, wanted.preferred),
                    std::max(others.flexible, wanted.flexible)};
        } else if (!element) {
            element = component->As<LayoutElement>();
        }
    }
    if (element)
        element->Overrule(axis, size);
    if (size)
        size->preferred = std::max(size->preferred, size->min);
    return size;
}
