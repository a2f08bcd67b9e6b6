#pragma once

#include "engine/records/Cipher.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "protocol/runtime/MessageTable.hpp"
#include "standin/Refusal.hpp"
#include "standin/StatusCode.hpp"
#include "standin/World.hpp"

#include <functional>

namespace StandIn {

/// What a server remembers of one connection.
struct Session {
    World& world;
    Player* player = nullptr; // once it is known who asks
    int era = 0;              // the player's, when that became known
    bool isReplaced = false;  // by a newer one: whatever this still brings is older than what came there

    void Greet(Player& who) {
        player = &who;
        era = who.Era();
    }
    /// Also once the player has moved to another device.
    bool IsOver() const { return isReplaced || (player && player->Era() != era); }
};

/// The latest replies of one kind, by the nonces of their requests. They are kept with the player: the servers may have
/// been started anew before a client repeats its command.
template <class Reply>
class Answers {
public:
    FIELDS(latest)

    std::optional<Reply> Find(std::int64_t nonce) const {
        const auto known = std::ranges::find(latest, nonce, &std::pair<std::int64_t, std::string>::first);
        if (known == latest.end())
            return std::nullopt;
        const std::string bytes = FromBase64(known->second);
        Quillet::Runtime::ByteStringReader reader(Quillet::Runtime::Bytes(bytes.begin(), bytes.end()));
        reader.ReadLE<std::uint16_t>(); // the command
        return Quillet::Runtime::ReadMessage<Reply>(reader);
    }

    void Keep(std::int64_t nonce, const Reply& reply) {
        constexpr std::size_t MOST = 5; // a client goes on once it has its reply
        const Quillet::Runtime::Bytes bytes = Quillet::Runtime::ToByteString(reply).ToArray();
        latest.emplace_back(nonce, ToBase64({reinterpret_cast<const char*>(bytes.data()), bytes.size()}));
        if (latest.size() > MOST)
            latest.erase(latest.begin());
    }

private:
    std::vector<std::pair<std::int64_t, std::string>> latest;
};

/// Thrown by a handler whose reply comes later: the player gets it as a push.
struct Later {};

/// A server's answer to each command. Commands of which only the messages are listed get an empty reply; a handler
/// gives one its real answer:
///
///     replies.On([](Player& player, const GetOptionsRequest&) {
///         GetOptionsResponse reply;
///         reply.userSetting = player.Get<Settings>().options;
///         return reply;
///     });
///
/// Handlers leave the header and the server's time alone, and throw a Refusal to report a failure. One that reaches
/// beyond the player takes the World before him. One that takes the Session in place of both is also called for
/// strangers.
class Replies {
public:
    explicit Replies(const Quillet::Runtime::MessageTable& messages) : messages(messages) {}

    template <class... Messages>
    void AddEmpty(Quillet::Runtime::MessageList<Messages...>) {
        (AddEmptyOne<Messages>(), ...);
    }

    template <class Handler>
    void On(Handler handler) {
        Set(std::function(std::move(handler)));
    }

    /// The reply to a request, both without frames; nothing for commands without one. A status other than 0 refuses the
    /// command in any case. Throws when the request is no message of the protocol.
    std::optional<Quillet::Runtime::ByteString> Answer(Session& session, const Quillet::Runtime::ByteString& request,
                                                       std::int16_t status = 0) const;

    /// A client that missed a reply sends its command again, with the same nonce.
    template <class Request, class Handle, class Reply = std::invoke_result_t<Handle>>
    static Reply HandleOnce(Player& player, const Request& request, const Handle& handle) {
        if constexpr (requires { request.nonce; }) {
            if (const std::optional<Reply> known = player.Get<Answers<Reply>>().Find(request.nonce))
                return *known;
            const Reply reply = handle();
            player.Get<Answers<Reply>>().Keep(request.nonce, reply);
            return reply;
        } else {
            return handle();
        }
    }

private:
    using ByteString = Quillet::Runtime::ByteString;

    /// What every reply carries.
    struct Stamp {
        std::int64_t timestamp, serverTime;
    };

    struct Command {
        std::function<ByteString(Session& session, const Quillet::Runtime::AnyMessage& request)> handle;
        ByteString (*empty)(Stamp stamp, std::int16_t status) = nullptr;
        ByteString (*failure)(Stamp stamp, std::int16_t status) = nullptr;
    };

    template <class Reply>
    static ByteString Finish(Reply reply, Stamp stamp) {
        reply.timestamp = stamp.timestamp;
        Reply::VisitFields(reply, [&stamp]<class Field>(const char*, Field& field) {
            if constexpr (std::is_same_v<Field, Zephyk::Api::CommonResponse>)
                field.serverTime = stamp.serverTime;
        });
        return Quillet::Runtime::ToByteString(reply);
    }

    /// An empty list still has its first page: clients wait for ever for the end of one that has none.
    template <class Fields>
    static void NumberPages(Fields& fields) {
        Fields::VisitFields(fields, []<class Field>(std::string_view name, Field& field) {
            if constexpr (Record<Field>)
                NumberPages(field);
            else if constexpr (std::is_integral_v<Field>)
                if (name == "page" || name == "lastPage" || name == "currentPage" || name == "totalPage")
                    field = 1;
        });
    }

    template <class Reply>
    static ByteString Empty(Stamp stamp, std::int16_t status) {
        Reply reply;
        NumberPages(reply);
        reply.resultStatus = status;
        return Finish(std::move(reply), stamp);
    }

    template <class Message>
    void AddEmptyOne() {
        if constexpr (Quillet::Runtime::ErrorResponseType<Message>)
            commands[Message::CmdId].failure = Empty<Message>;
        else if constexpr (Quillet::Runtime::ResponseType<Message>)
            commands[Message::CmdId].empty = Empty<Message>;
    }

    template <class Reply, class Request>
    void Set(std::function<Reply(Session&, const Request&)> handler) {
        commands[Request::CmdId].handle = [handler = std::move(handler)](Session& session,
                                                                         const Quillet::Runtime::AnyMessage& message) {
            const Request& request = *message.As<Request>();
            return Finish(handler(session, request), {request.timestamp, session.world.Now()});
        };
    }

    template <class Reply, class Request>
    void Set(std::function<Reply(World&, Player&, const Request&)> handler) {
        On([handler = std::move(handler)](Session& session, const Request& request) {
            if (!session.player)
                throw Refusal{StatusCode::ERROR_API_ACCESS_DENIED};
            // The client goes by what it has paid, won, told or taken, and by its player's being there.
            constexpr bool COUNTS = requires { request.nonce; } ||
                                    std::is_same_v<Request, Zephyk::Api::CreateUserRequest> ||
                                    std::is_same_v<Request, Zephyk::Api::ReceivePresentBoxRequest> ||
                                    std::is_same_v<Request, Zephyk::Api::GiveVipRewardRequest>;
            session.player->SetNow(session.world.Now());
            const Player before = *session.player;
            const auto undo = [&] { *session.player = before; };
            try {
                Reply reply = HandleOnce(*session.player, request,
                                         [&] { return handler(session.world, *session.player, request); });
                if constexpr (COUNTS)
                    session.world.KeepOrUndo(undo);
                return reply;
            } catch (const std::exception&) { // nobody pays for what then isn't there
                undo();
                throw;
            }
        });
    }

    template <class Reply, class Request>
    void Set(std::function<Reply(Player&, const Request&)> handler) {
        On([handler = std::move(handler)](World&, Player& player, const Request& request) {
            return handler(player, request);
        });
    }

    const Quillet::Runtime::MessageTable& messages;
    std::map<std::uint16_t, Command> commands;
};

}
