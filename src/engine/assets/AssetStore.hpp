#pragma once

#include "engine/assets/Asset.hpp"

#include <functional>
#include <map>
#include <mutex>
#include <vector>

/// The loaded assets of one type, by name.
template <class T>
class AssetStore {
public:
    using Load = std::function<std::shared_ptr<const T>(const std::string& name)>;

    explicit AssetStore(Load load) : load(std::move(load)) {}

    /// Loaded once, however many ask for it. Throws what loading throws.
    Asset<T> Get(const std::string& name) {
        const std::lock_guard lock(mutex);
        std::shared_ptr<Slot>& slot = slots[name];
        if (!slot || !slot->content.load()) {
            auto loaded = std::make_shared<Slot>();
            loaded->name = name;
            try {
                loaded->content = load(name);
            } catch (...) {
                slots.erase(name);
                throw;
            }
            slot = std::move(loaded);
        }
        return Asset<T>(slot);
    }

    /// Handles to it read as absent from now on.
    void Unload(const std::string& name) {
        const std::lock_guard lock(mutex);
        if (const auto found = slots.find(name); found != slots.end()) {
            found->second->content = std::shared_ptr<const T>();
            slots.erase(found);
        }
    }

    /// Frees what nobody holds. Returns how many that were.
    std::size_t Sweep() {
        const std::lock_guard lock(mutex);
        return std::erase_if(slots, [](const auto& entry) { return entry.second.use_count() == 1; });
    }

private:
    using Slot = typename Asset<T>::Slot;

    const Load load;
    std::mutex mutex;
    std::map<std::string, std::shared_ptr<Slot>> slots;
};
