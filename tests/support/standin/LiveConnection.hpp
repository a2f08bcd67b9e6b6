#pragma once

#include "protocol/connection/ServerConnection.hpp"

#include <future>
#include <mutex>

/// A value that comes on another thread.
template <class T>
class Arrival {
public:
    auto Hand() {
        return [this](const T& value) { promise.set_value(value); };
    }
    T Wait() {
        std::future<T> future = promise.get_future();
        if (future.wait_for(std::chrono::seconds(10)) != std::future_status::ready)
            throw std::runtime_error("nothing came");
        return future.get();
    }

private:
    std::promise<T> promise;
};

/// The first notice tells how it went; another one may come when the connection ends.
inline void Connect(Quillet::Runtime::ServerCommon::ServerConnection& connection, int port) {
    struct Outcome {
        std::once_flag once;
        std::promise<bool> promise;
    };
    const auto outcome = std::make_shared<Outcome>();
    const auto report = [outcome](bool isConnected) {
        return [=] { std::call_once(outcome->once, [&] { outcome->promise.set_value(isConnected); }); };
    };
    connection.Connect("127.0.0.1", port, report(true), report(false));
    if (!outcome->promise.get_future().get())
        throw std::runtime_error("no connection");
}
