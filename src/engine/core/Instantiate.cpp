#include "engine/core/Instantiate.hpp"

namespace {

/// The copy may lie somewhere below its original, of which it is no part.
void CopyTree(const GameObject& original, GameObject& copy, const GameObject& wholeCopy, Copies& copies) {
    copies.Add(original, copy);
    copies.Add(original.GetTransform(), copy.GetTransform());
    copy.layer = original.layer;
    for (const auto& component : original.Components())
        if (!component->IsDestroyed()) {
            Component& added = copy.Add(component->GetType());
            added.SetEnabled(component->Enabled());
            copies.Add(*component, added);
        }
    const std::size_t size = original.Children().size(); // by index: the copy may be added to them
    for (std::size_t i = 0; i < size; i++) {
        const GameObject& child = *original.Children()[i];
        if (child.IsDestroyed() || &child == &wholeCopy)
            continue;
        GameObject& childCopy = copy.AddChild(child.Name());
        childCopy.SetActive(child.Active());
        CopyTree(child, childCopy, wholeCopy, copies);
    }
}

void CopyFields(const GameObject& original, const Copies& copies) {
    GameObject* const copy = copies.Find(original);
    if (!copy)
        return;
    FieldCopier(copies).CopyFields(original.GetTransform(), copy->GetTransform());
    for (const auto& component : original.Components())
        if (Component* const componentCopy = copies.Find(*component))
            component->GetType().copyFields(*component, *componentCopy, copies);
    for (const auto& child : original.Children())
        CopyFields(*child, copies);
}

}

GameObject& Instantiate(const GameObject& original, GameObject& parent) {
    GameObject& copy = parent.AddChild(original.Name() + "(Clone)");
    copy.SetActive(false); // nothing wakes before all is there
    Copies copies;
    CopyTree(original, copy, copy, copies);
    CopyFields(original, copies);
    copy.SetActive(original.Active());
    return copy;
}
