#include "engine/ui/LayoutElement.hpp"

#include "engine/core/GameObject.hpp"

#include <algorithm>

bool LayoutElement::Overrule(Axis axis, LayoutSize& size) const {
    const bool isWidth = axis == Axis::Horizontal;
    const auto overrule = [](float wanted, float& value) {
        if (wanted >= 0)
            value = wanted;
        return wanted >= 0;
    };
    const bool hasMin = overrule(isWidth ? minWidth : minHeight, size.min);
    const bool hasPreferred = overrule(isWidth ? preferredWidth : preferredHeight, size.preferred);
    const bool hasFlexible = overrule(isWidth ? flexibleWidth : flexibleHeight, size.flexible);
    return hasMin || hasPreferred || hasFlexible;
}

bool AskSize(const GameObject& object, Axis axis, LayoutSize& size) {
    LayoutSize said;
    bool isSaid = false;
    const LayoutElement* element = nullptr;
    for (const auto& component : object.Components()) {
        if (!component->Enabled() || component->IsDestroyed())
            continue;
        if (const auto* source = component->As<LayoutSource>()) {
            const LayoutSize wanted = source->WantedSize(axis);
            said.min = std::max(said.min, wanted.min);
            said.preferred = std::max(said.preferred, wanted.preferred);
            said.flexible = std::max(said.flexible, wanted.flexible);
            isSaid = true;
        } else if (!element) {
            element = component->As<LayoutElement>();
        }
    }
    if (element && element->Overrule(axis, said))
        isSaid = true;
    said.preferred = std::max(said.preferred, said.min);
    if (isSaid)
        size = said;
    return isSaid;
}
