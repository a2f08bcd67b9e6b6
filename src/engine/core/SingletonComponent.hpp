#pragma once

#include "engine/core/GameObject.hpp"

/// What all singletons share, so that it isn't compiled for each.
class SingletonBase : public Component {
protected:
    /// The first active component of which the test holds; nothing when there is none.
    static Component* FindActive(bool (*isWanted)(Component& component));
    void DestroyObject();
};

/// A component of which the running program has one, and which others reach by its type. A second one destroys its own
/// object.
template <class T>
class SingletonComponent : public SingletonBase {
public:
    /// Looks for an active one when none has come forward yet. Absent when there is none.
    static Ref<T> Instance() {
        if (!instance)
            instance = static_cast<T*>(FindActive([](Component& found) { return found.As<T>() != nullptr; }));
        return instance;
    }

    /// Never looks for one.
    static bool IsExist() { return static_cast<bool>(instance); }

    void Awake() override {
        if (instance && instance.Get() != this)
            DestroyObject();
        else
            instance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> instance;
};
