#pragma once

#include "protocol/runtime/Json.hpp"
#include "protocol/runtime/Wire.hpp"

#include <memory>
#include <typeinfo>

namespace Quillet::Runtime {

/// Carries one message of any class. Copies share it, and nobody changes it any more.
class AnyMessage {
public:
    template <MessageType Message>
    AnyMessage(Message message) : kind(&KIND<Message>), content(std::make_shared<const Message>(std::move(message))) {}

    std::uint16_t CmdId() const { return kind->command; }
    const std::type_info& Type() const { return kind->type; }
    /// 0 means success, and is that of every request.
    std::int16_t ResultStatus() const { return kind->resultStatus(content.get()); }

    /// Nothing when it is of another class.
    template <MessageType Message>
    const Message* As() const {
        return kind->type == typeid(Message) ? static_cast<const Message*>(content.get()) : nullptr;
    }

    std::int64_t Timestamp() const { return kind->timestamp(content.get()); }
    AnyMessage WithTimestamp(std::int64_t timestamp) const {
        return {kind, kind->withTimestamp(content.get(), timestamp)};
    }
    ByteString ToByteString() const { return kind->toByteString(content.get()); }
    std::string ToLogText() const { return kind->toLogText(content.get()); }

private:
    struct Kind {
        std::uint16_t command;
        const std::type_info& type;
        std::int16_t (*resultStatus)(const void* message);
        std::int64_t (*timestamp)(const void* message);
        std::shared_ptr<const void> (*withTimestamp)(const void* message, std::int64_t timestamp);
        ByteString (*toByteString)(const void* message);
        std::string (*toLogText)(const void* message);
    };

    template <MessageType Message>
    static constexpr Kind KIND{
        Message::CmdId,
        typeid(Message),
        [](const void* message) -> std::int16_t {
            if constexpr (ResponseType<Message>)
                return static_cast<const Message*>(message)->resultStatus;
            else
                return 0;
        },
        [](const void* message) { return static_cast<const Message*>(message)->timestamp; },
        [](const void* message, std::int64_t timestamp) -> std::shared_ptr<const void> {
            const auto copy = std::make_shared<Message>(*static_cast<const Message*>(message));
            copy->timestamp = timestamp;
            return copy;
        },
        [](const void* message) { return Runtime::ToByteString(*static_cast<const Message*>(message)); },
        [](const void* message) { return Runtime::ToLogText(*static_cast<const Message*>(message)); }};

    AnyMessage(const Kind* kind, std::shared_ptr<const void> content) : kind(kind), content(std::move(content)) {}

    const Kind* kind;
    std::shared_ptr<const void> content;
};

}
