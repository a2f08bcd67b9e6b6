#include "engine/core/SingletonComponent.hpp"

#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"

Component* SingletonBase::FindActive(bool (*isWanted)(Component& component)) {
    for (Component* component : Application::Current().FindAll<Component>())
        if (isWanted(*component))
            return component;
    return nullptr;
}

void SingletonBase::DestroyObject() {
    Application::Current().GetObjects().Destroy(GetGameObject());
}
