#include "battle/EventDispatcher.hpp"

#include "engine/core/Log.hpp"

#include <algorithm>

void EventDispatcher::Register(EventPriority priority, std::uint32_t request, IEventListener& listener) {
    Unregister(listener);
    listeners[std::size_t(priority)].push_back({request, &listener, listener.life, deliveries});
}

void EventDispatcher::Unregister(const IEventListener& listener) {
    for (auto& ofPriority : listeners)
        for (ListenerElement& element : ofPriority)
            if (element.listener == &listener)
                element.listener = nullptr;
    RemoveBlanks();
}

void EventDispatcher::Broadcast(const EventParam& param) {
    const std::uint32_t delivery = ++deliveries;
    nesting++;
    for (auto& ofPriority : listeners)
        for (std::size_t i = 0; i < ofPriority.size(); i++) {
            const ListenerElement element = ofPriority[i]; // the list may grow and move meanwhile
            const bool isMeant = element.listener && (element.request & param.type) && element.since < delivery;
            if (isMeant && !element.life.expired())
                Guard("battle event", [&] { element.listener->OnReceiveEvent(param); });
        }
    nesting--;
    RemoveBlanks();
}

void EventDispatcher::RemoveBlanks() {
    if (nesting == 0)
        for (auto& ofPriority : listeners)
            std::erase_if(ofPriority, [](const ListenerElement& element) { return !element.listener; });
}
