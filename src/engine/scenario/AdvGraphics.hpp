#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"

/// A place for what a scenario shows.
struct AdvLayer {
    std::string name;
    int order = 0; // the higher, the further in front
    Vector2 position;
    FIELDS(name, order, position)
};

/// All that a scenario shows: graphic objects on layers, each found by its name.
class AdvGraphics : public Component {
public:
    std::vector<AdvLayer> layers;
    std::string folder; // with the template of each kind of graphic
    FIELDS(layers, folder)

    /// What is there already changes to the graphic, and moves to the layer. What is new fades in. An empty layer is
    /// that of the object, or the first one. Throws when there is no such layer or no such kind.
    AdvGraphicObject& Draw(const std::string& name, const AdvGraphic& graphic, const std::string& layer = "",
                           float fadeTime = 0.2f);
    /// Nothing when there is none, or when it is leaving.
    AdvGraphicObject* Find(const std::string& name) const;
    /// A component on the object of this name, or below it.
    template <class T>
    T* Find(const std::string& name) const {
        const AdvGraphicObject* const object = Find(name);
        const std::vector<T*> found = object ? object->GetGameObject().GetInChildren<T>(true) : std::vector<T*>();
        return found.empty() ? nullptr : found.front();
    }
    /// In the order in which they were drawn; on all layers without a name. Those that leave aren't among them.
    std::vector<AdvGraphicObject*> All(const std::string& layer = "") const;
    void Clear(float fadeTime = 0);
    void SetVisible(const std::string& layer, bool isVisible) { ObjectOf(layer).SetActive(isVisible); }

    /// As long as nothing else is said, layers lie as `layers` says.
    void SetOrder(const std::string& layer, int order);
    void ResetOrder(const std::string& layer);
    /// Further in front by so much, whatever its order is.
    void Raise(const std::string& layer, int steps);

private:
    struct Shown {
        Ref<GameObject> object;
        int order = 0, raised = 0;

        int Height() const { return order + raised; }
    };

    const AdvLayer& Setting(const std::string& layer) const;
    GameObject& ObjectOf(const std::string& layer);
    void Sort();

    std::map<std::string, Shown> shown; // layers that were used
    std::vector<Ref<AdvGraphicObject>> objects;
};
