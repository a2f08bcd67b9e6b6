#pragma once

#include "engine/core/Pending.hpp"

#include <chrono>
#include <functional>
#include <future>
#include <memory>

/// Something that a worker makes while the game goes on.
template <class T>
class Making {
public:
    /// What was made before stays until the new one is there.
    void Begin(std::function<std::shared_ptr<const T>()> make) {
        making =
            std::async(std::launch::async, [make = std::move(make), pending = std::make_unique<Pending>()]() mutable {
                const std::unique_ptr<Pending> held = std::move(pending);
                return make();
            });
    }

    /// Nothing at first. Throws once when it could not be made.
    const std::shared_ptr<const T>& Get() {
        if (making.valid() && making.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            made = making.get();
        return made;
    }

private:
    std::future<std::shared_ptr<const T>> making;
    std::shared_ptr<const T> made;
};
