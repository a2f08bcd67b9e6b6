#include "support/standin/WrongReplies.hpp"

#include "protocol/api/AllMessages.hpp"
#include "protocol/runtime/Packet.hpp"

#include <limits>
#include <map>

using namespace Quillet::Runtime;

namespace {

class Spoiler {
public:
    explicit Spoiler(std::mt19937& random) : random(random) {}

    template <class T>
    void Spoil(T& value) {
        if constexpr (Record<T>)
            T::VisitFields(value, [this](const char*, auto& field) { this->Spoil(field); });
        else if (!IsHit())
            return;
        else if constexpr (std::is_enum_v<T>)
            value = static_cast<T>(random() % 256);
        else
            value = Number(value);
    }

    template <std::size_t LIMIT>
    void Spoil(StringN<LIMIT>& text) {
        static constexpr std::array TEXTS{"",
                                          "Home",
                                          "../../../etc/passwd",
                                          "/dev/zero",
                                          "javascript:alert(1)",
                                          "https://elsewhere.test/{0}%s",
                                          "-1",
                                          "99999999999999999999",
                                          "{0:D",
                                          "<color=#",
                                          "\xF0\x9F\x8E\xB2\xF0\x9F\x8E\xB2",
                                          "\n\n\n"};
        if (IsHit())
            text = TEXTS[random() % TEXTS.size()];
    }

    template <std::size_t COUNT>
    void Spoil(std::array<std::uint8_t, COUNT>& bytes) {
        bytes[random() % COUNT] ^= 0xFF;
    }

    template <class T>
    void Spoil(Secret<T>& secret) {
        Spoil(secret.value);
    }

    template <class T>
    void Spoil(std::vector<T>& list) {
        if constexpr (!std::is_same_v<T, bool>)
            for (T& element : list)
                Spoil(element);
        if (!IsHit())
            return;
        switch (random() % 4) {
        case 0:
            return list.clear();
        case 1:
            return list.resize(list.size() / 2);
        case 2:
            return list.resize(list.size() + 1);
        default:
            const std::vector<T> once = list;
            list.insert(list.end(), once.begin(), once.end());
        }
    }

private:
    bool IsHit() { return random() % 10 == 0; }

    template <class T>
    T Number(T value) {
        using Limits = std::numeric_limits<T>;
        switch (random() % 7) {
        case 0:
            return Limits::min();
        case 1:
            return Limits::max();
        case 2:
            return 0;
        case 3:
            return static_cast<T>(-1);
        case 4:
            return value == Limits::max() ? value : static_cast<T>(value + 1);
        case 5:
            return static_cast<T>(random() % 100);
        default:
            return static_cast<T>(random());
        }
    }

    std::mt19937& random;
};

using Change = ByteString (*)(ByteStringReader& reader, std::mt19937& random);

template <class Message>
void Add(std::map<std::uint16_t, Change>& changes) {
    if constexpr (ResponseType<Message> && !ErrorResponseType<Message>)
        changes[Message::CmdId] = [](ByteStringReader& reader, std::mt19937& random) {
            auto reply = ReadMessage<Message>(reader);
            Spoiler(random).Spoil(reply);
            return ToByteString(reply);
        };
}

template <class... Messages>
void AddAll(std::map<std::uint16_t, Change>& changes, MessageList<Messages...>) {
    (Add<Messages>(changes), ...);
}

}

ByteString WrongReplies::operator()(const ByteString& reply) const {
    static const std::map<std::uint16_t, Change> CHANGES = [] {
        std::map<std::uint16_t, Change> all;
        std::apply([&all](auto... lists) { (AddAll(all, lists), ...); }, Zephyk::Api::AllMessages());
        return all;
    }();
    constexpr std::size_t HEADER = 12; // all that some refusals have
    if (reply.Length() == HEADER)
        return reply;
    ByteStringReader reader(reply);
    const auto command = reader.ReadLE<std::uint16_t>();
    const ByteString changed = CHANGES.at(command)(reader, *random);
    constexpr std::size_t FRAMES = 20;
    return changed.Length() + FRAMES <= Packet::MAX_PACKET_SIZE ? changed : reply; // clients take no longer ones
}
