#include "engine/ui/LayoutElement.hpp"

#include "engine/core/GameObject.hpp"

#include <algorithm>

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
    const LayoutElement* element = nullptr;
    for (const auto& component : object.Components()) {
        if (!component->Enabled() || component->IsDestroyed())
            continue;
        if (const auto* source = component->As<LayoutSource>()) {
            const LayoutSize wanted = source->WantedSize(axis);
            size = {std::max(size.min, wanted.min), std::max(size.preferred, wanted.preferred),
                    std::max(size.flexible, wanted.flexible)};
        } else if (!element) {
            element = component->As<LayoutElement>();
        }
    }
    if (element)
        element->Overrule(axis, size);
    size.preferred = std::max(size.preferred, size.min);
    return size;
}
