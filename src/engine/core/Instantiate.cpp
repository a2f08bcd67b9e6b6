#include "engine/core/Instantiate.hpp"

namespace {

void CopyTree(const GameObject& original, GameObject& copy, Copies& copies) {
    copies.Add(original, copy);
    copies.Add(original.GetTransform(), copy.GetTransform());
    copy.layer = original.layer;
    for (const auto& component : original.Components())
        if (!component->IsDestroyed()) {
            Component& added = copy.Add(component->GetType());
            added.SetEnabled(component->Enabled());
            copies.Add(*component, added);
        }
    for (const auto& child : original.Children())
        if (!child->IsDestroyed()) {
            GameObject& childCopy = copy.AddChild(child->Name());
            childCopy.SetActive(child->Active());
            CopyTree(*child, childCopy, copies);
        }
}

void CopyFields(const GameObject& original, GameObject& copy, const Copies& copies) {
    FieldCopier(copies).CopyFields(original.GetTransform(), copy.GetTransform());
    for (const auto& component : original.Components())
        if (!component->IsDestroyed())
            component->GetType().copyFields(*component, *copies.Of(Ref<Component>(component.get())), copies);
    std::size_t next = 0;
    for (const auto& child : original.Children())
        if (!child->IsDestroyed())
            CopyFields(*child, *copy.Children()[next++], copies);
}

}

GameObject& Instantiate(const GameObject& original, GameObject& parent) {
    GameObject& copy = parent.AddChild(original.Name() + "(Clone)");
    copy.SetActive(false); // nothing wakes before all is there
    Copies copies;
    CopyTree(original, copy, copies);
    CopyFields(original, copy, copies);
    copy.SetActive(original.Active());
    return copy;
}
