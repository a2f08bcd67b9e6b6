#pragma once

#include "engine/core/GameObject.hpp"

#include <cstddef>
#include <memory>
#include <string>
#include <utility>

/// What was loaded from one scene file. Its root object bears the same name.
class Scene {
public:
    explicit Scene(std::string sceneName) : name(std::move(sceneName)), root(new GameObject(name, nullptr, *this)) {}

    const std::string& Name() const { return name; }
    GameObject& Root() const { return *root; }

    /// Until then no component in it is awake.
    bool IsBuilt() const { return isBuilt; }
    void SetBuilt() {
        isBuilt = true;
        TreeChanged();
        root->Refresh();
    }

    /// Grows whenever objects or components come, go, move or change their activity: until then what was found in the
    /// tree can be kept. It says nothing of fields.
    std::size_t Version() const { return version; }
    void TreeChanged() { version++; }

private:
    const std::string name;
    const std::unique_ptr<GameObject> root;
    bool isBuilt = false;
    std::size_t version = 0;
};
