#pragma once

#include "engine/Application.hpp"

/// A component of which the running program has one, and which others reach by its type. A second one destroys its own
/// object.
template <class T>
class SingletonComponent : public Component {
public:
    /// Looks for an active one when none has come forward yet. Absent when there is none.
    static Ref<T> Instance() {
        if (!instance) {
            const std::vector<T*> found = Application::Current().FindAll<T>();
            instance = found.empty() ? nullptr : found.front();
        }
        return instance;
    }

    /// Never looks for one.
    static bool IsExist() { return static_cast<bool>(instance); }

    void Awake() override {
        if (instance && instance.Get() != this)
            Application::Current().GetObjects().Destroy(GetGameObject());
        else
            instance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> instance;
};
