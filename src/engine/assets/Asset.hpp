#pragma once

#include "engine/core/Log.hpp"
#include "engine/core/Object.hpp"
#include "engine/records/Json.hpp"

#include <concepts>
#include <memory>
#include <string>
#include <typeinfo>

/// What all handles of one asset share.
struct AssetSlot {
    AssetSlot(std::string name, std::shared_ptr<const void> content)
        : name(std::move(name)), content(std::move(content)) {}

    const std::string name;
    const std::shared_ptr<const void> content;
};

/// A loaded asset with those who hold it. The count is atomic, for workers hold assets too. In files it is the asset's
/// name.
template <class T>
class Asset {
public:
    Asset() = default;
    template <std::derived_from<T> Derived>
    Asset(const Asset<Derived>& other) : Asset(other.slot, other.object) {}

    /// From the content, or the one that is loaded already. Throws when there is none of this name and class.
    static Asset Load(const std::string& name) { return T::Named(name).template As<T>(); }

    /// Keeps the content for as long as the caller needs it.
    std::shared_ptr<const T> Get() const { return slot ? std::shared_ptr<const T>(slot->content, object) : nullptr; }
    std::shared_ptr<const T> operator->() const {
        if (std::shared_ptr<const T> present = Get())
            return present;
        throw NullReference("absent asset " + Name());
    }
    explicit operator bool() const { return object != nullptr; }
    std::string Name() const { return slot ? slot->name : ""; }

    /// The same asset as one of a derived class. Throws when it is none.
    template <class Derived>
    Asset<Derived> As() const {
        if (const auto* const derived = dynamic_cast<const Derived*>(Get().get()))
            return Asset<Derived>(slot, derived);
        throw std::runtime_error("asset " + Name() + " is no " + TypeName(typeid(Derived)));
    }

    Json ToJson() const { return slot ? Json(slot->name) : Json(); }
    /// One that can't be loaded is logged, and absent.
    void FromJson(const Json& json) {
        *this = {};
        if (const auto* name = json.As<std::string>())
            Guard("asset " + *name, [&] { *this = Load(*name); });
        else if (!json.IsNull())
            throw std::runtime_error("an asset is given by its name");
    }

private:
    template <class>
    friend class Asset;
    template <class>
    friend class AssetStore;

    Asset(std::shared_ptr<AssetSlot> slot, const T* object) : slot(std::move(slot)), object(object) {}

    std::shared_ptr<AssetSlot> slot;
    const T* object = nullptr;
};
