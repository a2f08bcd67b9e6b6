#include "protocol/net/HostLookup.hpp"

#include "protocol/net/SocketException.hpp"

#include <condition_variable>
#include <exception>
#include <mutex>
#include <thread>

namespace Quillet::Runtime::IO {

struct HostLookup::State {
    std::mutex mutex;
    std::condition_variable hasEnded;
    bool isOver = false;
    std::vector<IPEndPoint> found;
    std::exception_ptr failure;

    void End(std::vector<IPEndPoint> endPoints, std::exception_ptr exception) {
        const std::lock_guard lock(mutex);
        if (!isOver) {
            found = std::move(endPoints);
            failure = std::move(exception);
        }
        isOver = true;
        hasEnded.notify_all();
    }

    void Resolve(const std::string& host, int port, int family) {
        try {
            End(IPEndPoint::Resolve(host, port, family, true), nullptr);
        } catch (...) {
            End({}, std::current_exception());
        }
    }
};

HostLookup::HostLookup() : state(std::make_shared<State>()) {}

std::vector<IPEndPoint> HostLookup::Await(const std::string& host, int port, int family, Deadline deadline) {
    if (const auto address = IPEndPoint::Parse(host, port))
        return {address->For(family)};
    std::thread([=, state = state] { state->Resolve(host, port, family); }).detach();
    std::unique_lock lock(state->mutex);
    if (!state->hasEnded.wait_until(lock, deadline, [this] { return state->isOver; }))
        throw SocketException(SocketException::TIMED_OUT, "no answer from the name service");
    if (state->failure)
        std::rethrow_exception(state->failure);
    return state->found;
}

void HostLookup::Abandon() {
    state->End({}, nullptr);
}

}
