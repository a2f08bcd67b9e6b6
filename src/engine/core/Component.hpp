#pragma once

#include "engine/core/Routines.hpp"
#include "engine/math/Fields.hpp"

#include <string_view>

class ComponentType;
class FrameClock;
class GameObject;
class Transform;

/// What an object does. The engine calls the hooks; an exception in one is logged and the frame goes on.
class Component : public Object {
public:
    FIELDS()
    OPERATIONS()

    /// When the component is created, on an inactive object at its first activation. An exception disables it.
    virtual void Awake() {}
    virtual void OnEnable() {}
    /// When it first becomes active, before its first Update.
    virtual void Start() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnApplicationPause([[maybe_unused]] bool isPaused) {}

    GameObject& GetGameObject() const { return *gameObject; }
    Transform& GetTransform() const;
    const ComponentType& GetType() const { return *type; }
    const FrameClock& Clock() const;

    /// Nothing when the component is no T. Unlike a dynamic_cast it is made for use in every frame. Defined in
    /// ComponentType.hpp.
    template <class T>
    T* As();

    bool Enabled() const { return isEnabled; }
    void SetEnabled(bool value);
    bool IsActiveAndEnabled() const;

    RoutineHandle StartCoroutine(Routine routine);
    void StopCoroutine(const RoutineHandle& routine);
    void StopAllCoroutines();

private:
    friend class GameObject;
    friend class Objects;
    friend class Routines;

    GameObject* gameObject = nullptr;
    const ComponentType* type = nullptr;
    bool isEnabled = true;
    bool isAwake = false;
    bool isStarted = false;
    bool isRunning = false; // between OnEnable and OnDisable
    bool hasStartedRoutines = false;
};

/// Tells in the log what failed: "Update of Badge". The type outlives a component that ends in the call.
struct HookName {
    const ComponentType& type;
    std::string_view hook;
};

void LogException(const HookName& name);
