#pragma once

#include "engine/core/Log.hpp"
#include "protocol/runtime/MessageTable.hpp"

#include <gtest/gtest.h>

#include <random>

namespace Quillet::Runtime {

/// Fills records with values at random, the odd ones more often than not.
class RandomFiller {
public:
    explicit RandomFiller(unsigned seed) : random(seed) {}

    template <class T>
    void Fill(T& value) {
        if constexpr (std::is_enum_v<T>)
            value = static_cast<T>(random() % 256);
        else if constexpr (std::is_integral_v<T>)
            value = static_cast<T>(std::uint64_t(random()) << 32 | random());
        else
            T::VisitFields(value, [this](const char*, auto& field) { this->Fill(field); });
    }
    template <std::size_t LIMIT>
    void Fill(StringN<LIMIT>& text) {
        constexpr std::array CHARACTERS{"a", "\"", "é", "日", "\n"};
        std::string filled;
        for (std::size_t i = random() % (std::min<std::size_t>(LIMIT, 20) + 1); i > 0; i--)
            filled += CHARACTERS[random() % CHARACTERS.size()];
        text = filled;
    }
    template <class T>
    void Fill(Secret<T>& secret) {
        Fill(secret.value);
    }
    template <std::size_t COUNT>
    void Fill(std::array<std::uint8_t, COUNT>& bytes) {
        for (std::uint8_t& byte : bytes)
            Fill(byte);
    }
    template <class T>
    void Fill(std::vector<T>& list) {
        list.clear();
        for (std::size_t i = random() % 4; i > 0; i--) {
            T element{};
            Fill(element);
            list.push_back(std::move(element));
        }
    }

private:
    std::mt19937 random;
};

template <MessageType Message>
void ExpectRoundTrip(const MessageTable& table, unsigned seed) {
    SCOPED_TRACE(TypeName(typeid(Message)));
    Message message;
    RandomFiller filler(seed);
    filler.Fill(message.timestamp);
    filler.Fill(message);
    if constexpr (ErrorResponseType<Message>)
        message.resultStatus = 5;

    const ByteString bytes = ToByteString(message);
    ByteStringReader reader(bytes);
    ProtocolDecoder decoder(table);
    const std::optional<AnyMessage> read =
        RequestType<Message> ? decoder.DecodeRequest(reader) : decoder.DecodeResponse(reader);
    ASSERT_TRUE(read && read->As<Message>());
    EXPECT_EQ(reader.Length(), 0U);
    const bool hasOwnTimestamp = table.Find(Message::CmdId)->makeError && ResponseType<Message>;
    if (!hasOwnTimestamp) // else the decoder's count takes its place
        EXPECT_EQ(read->ToByteString(), bytes);
    EXPECT_EQ(ToByteString(FromJValue<Message>(*ToJValue(message).template As<JsonObject>())), bytes);
}

template <class... Messages>
void ExpectRoundTrips(const MessageTable& table, MessageList<Messages...>) {
    for (unsigned seed = 0; seed < 20; seed++)
        (ExpectRoundTrip<Messages>(table, seed), ...);
}

}
