#pragma once

#include "engine/core/GameObject.hpp"

#include <string>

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
        root->Refresh();
    }

private:
    const std::string name;
    const std::unique_ptr<GameObject> root;
    bool isBuilt = false;
};
