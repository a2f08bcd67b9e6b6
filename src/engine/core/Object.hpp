#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <typeinfo>
#include <vector>

class RoutineFrame;

struct NullReference : std::runtime_error {
    using std::runtime_error::runtime_error;
    explicit NullReference(const std::type_info& target);
};

/// Something that the engine owns. Everyone else holds a Ref to it.
class Object {
public:
    /// Shared with references, callbacks and routines, so that they can tell when the object has gone.
    struct Life {
        bool isOver = false;
        std::vector<std::weak_ptr<RoutineFrame>> routines;
    };

    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { life->isOver = true; }

    /// Unlike that of every other object that lives. Older objects have smaller ones.
    std::int32_t InstanceId() const { return instanceId; }
    const std::shared_ptr<Life>& GetLife() const { return life; }
    bool IsDestroyed() const { return life->isOver; }

protected:
    /// Ends the object's routines, wherever they were started or nested, then makes references to it absent.
    void EndLife();

private:
    const std::shared_ptr<Life> life = std::make_shared<Life>();
    const std::int32_t instanceId;
};

/// A weak reference: it reads as absent once the object is destroyed, and throws when it is used all the same.
template <class T>
class Ref {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object(object), life(object ? object->GetLife() : nullptr) {}

    template <std::derived_from<T> Derived>
    Ref(const Ref<Derived>& other) : Ref(other.Get()) {}

    T* Get() const { return life && !life->isOver ? object : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* present = Get())
            return *present;
        throw NullReference(typeid(T));
    }
    explicit operator bool() const { return Get(); }
    friend bool operator==(const Ref& left, const Ref& right) { return left.Get() == right.Get(); }

private:
    T* object = nullptr;
    std::shared_ptr<Object::Life> life;
};

/// A reference that may be absent, or that its owner finds itself: the loader makes nothing up for it.
template <class T>
class Maybe : public Ref<T> {
public:
    using Ref<T>::Ref;
    Maybe() = default;
    Maybe(const Ref<T>& reference) : Ref<T>(reference) {}
};
