#pragma once

#include <atomic>
#include <memory>
#include <string>

/// A loaded asset with those who hold it. The count is atomic, for workers hold assets too.
template <class T>
class Asset {
public:
    struct Slot {
        std::string name;
        std::atomic<std::shared_ptr<const T>> content;
    };

    Asset() = default;
    explicit Asset(std::shared_ptr<Slot> slot) : slot(std::move(slot)) {}

    /// Keeps the content for as long as the caller needs it; absent once the asset was unloaded by hand.
    std::shared_ptr<const T> Get() const { return slot ? slot->content.load() : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    std::string Name() const { return slot ? slot->name : ""; }

private:
    std::shared_ptr<Slot> slot;
};
