#pragma once

#include "protocol/runtime/AnyMessage.hpp"

#include <map>
#include <optional>

namespace Quillet::Runtime {

/// The message classes of one subject. Each header of messages ends with its list.
template <MessageType... Messages>
struct MessageList {};

/// All messages of a protocol, by command.
class MessageTable {
public:
    struct Command {
        AnyMessage (*readRequest)(ByteStringReader& reader) = nullptr;
        /// The header is read already.
        AnyMessage (*readResponse)(std::int64_t timestamp, std::int16_t status, ByteStringReader& reader) = nullptr;
        /// Set for the commands whose failures have a class of their own.
        AnyMessage (*makeError)(std::int64_t timestamp, std::int16_t status) = nullptr;
        /// What this one cancels, 0 for most. Once the server has confirmed that, it has nothing more to say about the
        /// requests that were sent before.
        std::uint16_t canceled = 0;
    };

    template <class... Messages>
    void Add(MessageList<Messages...>) {
        (AddOne<Messages>(), ...);
    }

    /// Nothing when the protocol has no such command.
    const Command* Find(std::uint16_t command) const;
    const std::map<std::uint16_t, Command>& Commands() const { return commands; }

private:
    template <MessageType Message>
    void AddOne() {
        Command& command = commands[Message::CmdId];
        if constexpr (requires { Message::CANCELED; })
            command.canceled = Message::CANCELED;
        if constexpr (RequestType<Message>)
            command.readRequest = [](ByteStringReader& reader) -> AnyMessage { return ReadMessage<Message>(reader); };
        else if constexpr (ErrorResponseType<Message>)
            command.makeError = [](std::int64_t timestamp, std::int16_t status) -> AnyMessage {
                Message message;
                message.timestamp = timestamp;
                message.resultStatus = status;
                return message;
            };
        else
            command.readResponse = [](std::int64_t timestamp, std::int16_t status,
                                      ByteStringReader& reader) -> AnyMessage {
                Message message;
                message.timestamp = timestamp;
                message.resultStatus = status;
                ReadBody(reader, message);
                return message;
            };
    }

    std::map<std::uint16_t, Command> commands;
};

/// Turns the bodies of one connection's packets into messages.
class ProtocolDecoder {
public:
    explicit ProtocolDecoder(const MessageTable& messages) : messages(messages) {}

    /// Nothing for a command that the protocol lacks. Throws std::out_of_range when the body is too short.
    std::optional<AnyMessage> DecodeResponse(ByteStringReader& reader);
    std::optional<AnyMessage> DecodeRequest(ByteStringReader& reader) const;

private:
    const MessageTable& messages;
    std::int64_t readResponseCount = 0;
};

}
