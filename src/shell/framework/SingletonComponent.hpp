#pragma once

#include "engine/Application.hpp"

/// A component of which the running program has one. A second one destroys its own object.
template <class T>
class SingletonComponent : public Component {
public:
    static Ref<T> Instance() { return instance; }

    void Awake() override {
        if (instance)
            Application::Current().GetObjects().Destroy(GetGameObject());
        else
            instance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> instance;
};
