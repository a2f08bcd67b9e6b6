#pragma once

#include "rules/battle/BattleDefinitions.hpp"

#include <array>
#include <memory>
#include <vector>

/// Something that happened in the battle. Only the fields of its type mean anything.
struct EventParam {
    enum Type : std::uint32_t {
        Flow = 1,
        StandbySync = 2,
        CommandSelected = 4,
        CommandDecided = 8,
        ActionsDecided = 16,
        ActionDone = 32,
        CharacterDied = 64,
        Pause = 128,
        PushButton = 256
    };

    Type type;
    FlowRole flow = FlowRole::None;                                   // Flow: the phase that begins
    CommandType commandType = CommandType::None;                      // CommandSelected
    std::int32_t commandParam = 0;                                    // CommandSelected
    DeathCause playerActiveCharaDeathCause = DeathCause::Undecided;   // CharacterDied
    DeathCause opponentActiveCharaDeathCause = DeathCause::Undecided; // CharacterDied
    std::uint32_t beforePauseFlag = 0, afterPauseFlag = 0;            // Pause
};

/// Hears of the battle's events. Handlers only store what they hear: whoever broadcasts within one may be heard by
/// nobody, since the phase that waits for it hasn't begun.
class IEventListener {
public:
    IEventListener() = default;
    IEventListener(const IEventListener&) = delete;
    IEventListener& operator=(const IEventListener&) = delete;
    virtual ~IEventListener() = default;

    virtual void OnReceiveEvent(const EventParam& param) = 0;

private:
    friend class EventDispatcher;

    const std::shared_ptr<const char> life = std::make_shared<char>();
};

enum class EventPriority { Highest, High, Middle, Low, Lowest };

/// The battle's bus. It calls listeners at once, by priority, then in the order in which they registered.
class EventDispatcher {
public:
    /// A listener has one entry, with its latest priority and mask of types.
    void Register(EventPriority priority, std::uint32_t request, IEventListener& listener);
    void Unregister(const IEventListener& listener);

    /// Whoever registers meanwhile doesn't hear of it.
    void Broadcast(const EventParam& param);

private:
    struct ListenerElement {
        std::uint32_t request;
        IEventListener* listener; // null: removed during a delivery
        std::weak_ptr<const char> life;
        std::uint32_t since; // the delivery after which it came
    };

    void RemoveBlanks();

    std::array<std::vector<ListenerElement>, 5> listeners; // by EventPriority
    std::uint32_t deliveries = 0;
    int nesting = 0;
};
