#pragma once

#include "assets/OnWorker.hpp"

#include <chrono>
#include <future>
#include <memory>

/// Something that a worker makes while the game goes on. Nobody waits for what he no longer wants.
template <class T>
class Making {
public:
    using Made = std::shared_ptr<const T>;

    /// What was made before stays until the new one is there.
    void Begin(const std::string& name, std::function<Made()> make) {
        task = std::make_shared<std::packaged_task<Made()>>(std::move(make));
        making = task->get_future();
        const auto work = [wanted = std::weak_ptr(task)] {
            if (const auto task = wanted.lock())
                (*task)();
        };
        OnWorker(name, work, {});
    }

    /// Nothing at first. Throws once when it could not be made.
    const Made& Get() {
        if (making.valid() && making.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            made = making.get();
        return made;
    }

private:
    std::shared_ptr<std::packaged_task<Made()>> task;
    std::future<Made> making;
    Made made;
};
