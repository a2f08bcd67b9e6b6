#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Operation.hpp"

#include <tuple>
#include <vector>

/// A listener that the scene file names. A copy of the object that holds the event calls the copy's own operation. It
/// hears the first of several values.
struct WiredListener {
    Ref<Component> target;
    const Operation* operation = nullptr;
    OperationValue constant; // in place of the event's value, when the file gives one
};

template <class... Arguments>
class EventOf {
public:
    void Add(CallbackOf<Arguments...> listener) { listeners.push_back(std::move(listener)); }

    /// Those of the scene file stay.
    void RemoveAll() { listeners.clear(); }
    std::size_t ListenerCount() const { return listeners.size(); }

    void operator()(Arguments... arguments) const {
        // Copies: a listener may add another, or end the event's owner.
        const std::vector<WiredListener> wiredCopy = wired;
        const std::vector<CallbackOf<Arguments...>> copy = listeners;
        for (const WiredListener& listener : wiredCopy)
            Call(listener, arguments...);
        for (const CallbackOf<Arguments...>& listener : copy)
            listener(arguments...);
    }

    std::vector<WiredListener> wired;

private:
    static void Call(const WiredListener& listener, const Arguments&... arguments) {
        if (!listener.target)
            return;
        OperationValue value = listener.constant;
        if constexpr (sizeof...(Arguments) > 0)
            if (value.index() == 0)
                value = ToOperationValue(std::get<0>(std::tie(arguments...)));
        Guard(HookName{listener.target->GetType(), "operation"},
              [&] { (*listener.operation)(*listener.target, value); });
    }

    std::vector<CallbackOf<Arguments...>> listeners;
};

using Event = EventOf<>;
