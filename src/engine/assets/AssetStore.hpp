#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/core/Routine.hpp"

#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>

/// The loaded assets of one type, by name.
template <class T>
class AssetStore {
public:
    using Load = std::function<std::shared_ptr<const T>(const std::string& name)>;

    explicit AssetStore(Load load) : load(std::move(load)) {}

    /// Loaded once, however many ask for it. Throws what loading throws.
    Asset<T> Get(const std::string& name) {
        const std::lock_guard lock(mutex);
        const auto found = assets.find(name);
        return found == assets.end() ? Add(name) : found->second;
    }

    /// Handles to it read as absent from now on.
    void Unload(const std::string& name) {
        const std::lock_guard lock(mutex);
        if (const auto found = assets.find(name); found != assets.end()) {
            found->second.slot->content = std::shared_ptr<const void>();
            assets.erase(found);
        }
    }

    /// Frees what nobody holds. Returns how many that were.
    std::size_t Sweep() {
        const std::lock_guard lock(mutex);
        const auto isUnused = [](const auto& entry) {
            const AssetSlot& slot = *entry.second.slot;
            constexpr int OURS = 2; // the slot's and that of this very look
            return entry.second.slot.use_count() == 1 && slot.content.load().use_count() == OURS;
        };
        std::size_t freed = 0;
        // What goes may have held others of the same store.
        while (const std::size_t count = std::erase_if(assets, isUnused))
            freed += count;
        return freed;
    }

private:
    Asset<T> Add(const std::string& name) {
        if (!loading.insert(name).second)
            throw std::runtime_error("asset " + name + " can't be a part of itself");
        const Finally forget([&] { loading.erase(name); });
        const std::shared_ptr<const T> loaded = load(name);
        return assets[name] = Asset<T>(std::make_shared<AssetSlot>(name, loaded), loaded.get());
    }

    const Load load;
    std::recursive_mutex mutex; // loading an asset loads those that it refers to
    std::map<std::string, Asset<T>> assets;
    std::set<std::string> loading;
};
