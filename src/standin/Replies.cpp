#include "standin/Replies.hpp"

#include "engine/core/Log.hpp"

#include <stdexcept>

using namespace Quillet::Runtime;

namespace StandIn {

std::optional<ByteString> Replies::Answer(Session& session, const ByteString& request, std::int16_t status) const {
    ByteStringReader reader(request);
    const auto id = reader.ReadLE<std::uint16_t>();
    const MessageTable::Command* const known = messages.Find(id);
    if (!known || !known->readRequest)
        throw std::runtime_error("no command of the protocol: " + std::to_string(id));
    const Stamp stamp{reader.ReadLongLE(), session.world.Now()};
    reader.Rewind(sizeof stamp.timestamp);
    const AnyMessage message = known->readRequest(reader);
    if (reader.Length() > 0)
        throw std::runtime_error("more bytes than the command has: " + std::to_string(id));

    const auto found = commands.find(id);
    if (found == commands.end())
        return std::nullopt;
    const Command& command = found->second;
    const auto refuse = [&](std::int16_t why) {
        return (command.failure ? command.failure : command.empty)(stamp, why);
    };
    try {
        if (status != 0)
            throw Refusal{status};
        if (command.handle)
            return command.handle(session, message);
        if (!session.player)
            throw Refusal{StatusCode::ERROR_API_ACCESS_DENIED};
        return command.empty(stamp, 0);
    } catch (const Later&) {
        return std::nullopt;
    } catch (const Refusal& refusal) {
        return refuse(refusal.status);
    } catch (const std::exception&) { // without a reply, a client would ask the same again and again
        LogException("command " + std::to_string(id));
        return refuse(StatusCode::ERROR_UNKNOWN);
    }
}

}
