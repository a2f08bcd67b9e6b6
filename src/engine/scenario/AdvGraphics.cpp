#include "engine/scenario/AdvGraphics.hpp"

#include "engine/loading/Template.hpp"

#include <stdexcept>

const AdvLayer& AdvGraphics::Setting(const std::string& layer) const {
    const auto found = std::ranges::find(layers, layer, &AdvLayer::name);
    if (found == layers.end())
        throw std::runtime_error("there is no layer " + layer);
    return *found;
}

GameObject& AdvGraphics::ObjectOf(const std::string& layer) {
    Shown& place = shown[layer];
    if (!place.object) {
        const AdvLayer& setting = Setting(layer);
        GameObject& made = GetGameObject().AddChild(layer);
        made.GetTransform().Stretch();
        made.GetTransform().anchoredPosition = setting.position;
        place = {&made, setting.order};
        Sort();
    }
    return *place.object;
}

void AdvGraphics::Sort() {
    std::vector<Shown> sorted;
    for (const auto& [name, place] : shown)
        if (place.object)
            sorted.push_back(place);
    std::ranges::stable_sort(sorted, {}, &Shown::Height);
    for (std::size_t i = 0; i < sorted.size(); i++)
        sorted[i].object->SetSiblingIndex(i);
}

void AdvGraphics::SetOrder(const std::string& layer, int order) {
    ObjectOf(layer);
    if (std::exchange(shown[layer].order, order) != order)
        Sort();
}

void AdvGraphics::ResetOrder(const std::string& layer) {
    SetOrder(layer, Setting(layer).order);
}

void AdvGraphics::Raise(const std::string& layer, int steps) {
    ObjectOf(layer);
    if (std::exchange(shown[layer].raised, steps) != steps)
        Sort();
}

AdvGraphicObject& AdvGraphics::Draw(const std::string& name, const AdvGraphic& graphic, const std::string& layer,
                                    float fadeTime) {
    AdvGraphicObject* object = Find(name);
    if (object && object->Resource().fileType != graphic.fileType) {
        object->FadeOut(fadeTime);
        object = nullptr;
    }
    if (object) {
        if (!layer.empty() && object->LayerName() != layer)
            object->GetGameObject().SetParent(ObjectOf(layer));
        object->ChangeResource(graphic);
        return *object;
    }
    object = &Instantiate(Template<AdvGraphicObject>{folder + graphic.fileType},
                          ObjectOf(layer.empty() ? layers.at(0).name : layer));
    object->GetGameObject().SetName(name);
    std::erase_if(objects, [](const Ref<AdvGraphicObject>& old) { return !old; });
    objects.push_back(object);
    object->ChangeResource(graphic);
    object->FadeIn(fadeTime);
    return *object;
}

AdvGraphicObject* AdvGraphics::Find(const std::string& name) const {
    for (AdvGraphicObject* const object : All())
        if (object->GetGameObject().Name() == name)
            return object;
    return nullptr;
}

std::vector<AdvGraphicObject*> AdvGraphics::All(const std::string& layer) const {
    std::vector<AdvGraphicObject*> found;
    for (const Ref<AdvGraphicObject>& object : objects)
        if (object && !object->IsLeaving() && (layer.empty() || object->LayerName() == layer))
            found.push_back(object.Get());
    return found;
}

void AdvGraphics::Clear(float fadeTime) {
    for (AdvGraphicObject* const object : All())
        object->FadeOut(fadeTime);
}
