#include "protocol/api/AllMessages.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

#include <random>

using namespace Quillet::Runtime;
using namespace StandIn;
using namespace Zephyk::Api;

namespace {

/// Fills messages with anything: low numbers, which often mean something, and new ones, which don't.
class Scribbler {
public:
    template <class Field>
    void Fill(Field& field) {
        if constexpr (requires { field.emplace_back(); })
            for (int i = 0; i < 3; i++)
                Fill(field.emplace_back());
        else if constexpr (std::is_integral_v<Field> || std::is_enum_v<Field>)
            field = static_cast<Field>(random() % 2 == 0 ? random() % 20 : ++newest);
        else if constexpr (requires { field = std::string(); })
            field = "n" + std::to_string(++newest);
        else if constexpr (Record<Field>)
            Field::VisitFields(field, [&](const char*, auto& inner) { Fill(inner); });
    }

private:
    std::minstd_rand random;
    int newest = 0;
};

/// How much the servers' file grows by each request.
template <class Request>
double Growth() {
    constexpr int REQUESTS = 300;
    World world;
    Session session{world, &world.LogIn(Id{1}, Id{1})};
    Scribbler scribbler;
    const auto sizeAfterMany = [&] {
        for (int i = 0; i < REQUESTS; i++) {
            Request request;
            scribbler.Fill(request);
            AgentReplies().Answer(session, ToByteString(request));
        }
        return double(world.ToText().size());
    };
    const double before = sizeAfterMany();
    return (sizeAfterMany() - before) / REQUESTS;
}

template <class... Messages>
void ExpectNoGrowth(MessageList<Messages...>) {
    const auto check = []<class Message>() {
        if constexpr (RequestType<Message> && !std::is_same_v<Message, HelloRequest>)
            EXPECT_LT(Growth<Message>(), 2) << TypeName(typeid(Message));
    };
    (check.template operator()<Messages>(), ...);
}

/// Whoever asks without end would fill the disk, and make each writing last longer for all.
TEST(EndlessRequests, LeaveTheServersFileAsItIs) {
    std::apply([](auto... lists) { (ExpectNoGrowth(lists), ...); }, AllMessages());
}

}
