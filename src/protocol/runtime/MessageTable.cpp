#include "protocol/runtime/MessageTable.hpp"

namespace Quillet::Runtime {

const MessageTable::Command* MessageTable::Find(std::uint16_t command) const {
    const auto found = commands.find(command);
    return found == commands.end() ? nullptr : &found->second;
}

std::optional<AnyMessage> ProtocolDecoder::DecodeResponse(ByteStringReader& reader) {
    const std::int64_t count = readResponseCount++; // also when this one fails
    const MessageTable::Command* const command = messages.Find(reader.ReadLE<std::uint16_t>());
    if (!command || !command->readResponse)
        return std::nullopt;
    const std::int64_t sentTimestamp = reader.ReadLongLE();
    const std::int16_t status = reader.ReadShortLE();
    // Commands with an error class of their own take the count in place of what the server sent.
    const std::int64_t timestamp = command->makeError ? count : sentTimestamp;
    if (command->makeError && status != 0)
        return command->makeError(timestamp, status);
    return command->readResponse(timestamp, status, reader);
}

std::optional<AnyMessage> ProtocolDecoder::DecodeRequest(ByteStringReader& reader) const {
    const MessageTable::Command* const command = messages.Find(reader.ReadLE<std::uint16_t>());
    if (!command || !command->readRequest)
        return std::nullopt;
    return command->readRequest(reader);
}

}
