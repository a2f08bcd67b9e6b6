#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/core/Routine.hpp"

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <stdexcept>
#include <thread>

/// The loaded assets of one type, by name. Any thread may ask; only those who want the same asset wait for each other.
template <class T>
class AssetStore {
public:
    using Load = std::function<std::shared_ptr<const T>(const std::string& name)>;

    explicit AssetStore(Load load) : load(std::move(load)) {}

    /// Loaded once, however many ask for it. Throws what loading throws.
    Asset<T> Get(const std::string& name) {
        std::unique_lock lock(mutex);
        while (loading.contains(name)) {
            if (WaitsForUs(name))
                throw std::runtime_error("asset " + name + " can't be a part of itself");
            waiting[std::this_thread::get_id()] = name;
            isLoaded.wait(lock);
            waiting.erase(std::this_thread::get_id());
        }
        const auto found = assets.find(name);
        return found == assets.end() ? Add(name, lock) : found->second;
    }

    /// Nobody would wait for it.
    bool IsLoaded(const std::string& name) {
        const std::lock_guard lock(mutex);
        return assets.contains(name);
    }

    /// Frees what nobody holds. Returns how many that were.
    std::size_t Sweep() {
        const std::lock_guard lock(mutex);
        const auto isUnused = [](const auto& entry) {
            const std::shared_ptr<AssetSlot>& slot = entry.second.slot;
            return slot.use_count() == 1 && slot->content.use_count() == 1;
        };
        std::size_t freed = 0;
        // What goes may have held others of the same store.
        while (const std::size_t count = std::erase_if(assets, isUnused))
            freed += count;
        return freed;
    }

private:
    Asset<T> Add(const std::string& name, std::unique_lock<std::mutex>& lock) {
        loading[name] = std::this_thread::get_id();
        const Finally forget([&] {
            if (!lock.owns_lock())
                lock.lock();
            loading.erase(name);
            isLoaded.notify_all();
        });
        lock.unlock(); // loading an asset loads those that it refers to
        const std::shared_ptr<const T> loaded = load(name);
        lock.lock();
        return assets[name] = Asset<T>(std::make_shared<AssetSlot>(name, loaded), loaded.get());
    }

    /// Whether this thread loads it, or has in hand what the thread that loads it waits for.
    bool WaitsForUs(std::string name) const {
        for (auto owner = loading.find(name); owner != loading.end(); owner = loading.find(name)) {
            if (owner->second == std::this_thread::get_id())
                return true;
            const auto wanted = waiting.find(owner->second);
            if (wanted == waiting.end())
                return false;
            name = wanted->second;
        }
        return false;
    }

    const Load load;
    std::mutex mutex; // guards what follows
    std::condition_variable isLoaded;
    std::map<std::string, Asset<T>> assets;
    std::map<std::string, std::thread::id> loading;
    std::map<std::thread::id, std::string> waiting; // what each thread waits for
};
