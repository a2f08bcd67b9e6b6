/*
 * Provides the checks that tests of message tables share. ExpectRoundTrips first compares the
 * field lists of the messages with their members, then fills each message at random for twenty
 * seeds and hands it to ExpectRoundTrip. There it goes through the bytes and through JSON and must
 * come back the same, after which its bytes are damaged and decoded again. Each seed determines
 * both the values and the damage, so a failure repeats. OnTheWire stands apart and turns a message
 * into readable hex.
 */
#pragma once

#include "engine/core/Log.hpp"
#include "protocol/runtime/MessageTable.hpp"
#include "support/engine/ExpectAllFieldsListed.hpp"

#include <gtest/gtest.h>

#include <random>

namespace Quillet::Runtime {

/// Fills records with values at random, the odd ones more often than not.
class RandomFiller {
public:
    explicit RandomFiller(unsigned seed) : random(seed) {}

    // Enumerations stay below 256 because a larger value would lose its upper bits in the bytes
    // and not come back. Integers are cut from 64 random bits, so negative and very large ones
    // occur. Anything else must be a record, whose fields are filled one by one.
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
        // Chosen to need escapes in JSON or more than one byte in UTF-8. Each is one UTF-16 unit,
        // so a text of at most LIMIT of them isn't cut when it is assigned.
        constexpr std::array CHARACTERS{"a", "\"", "é", "日", "\n"};
        std::string filled;
        for (std::size_t i = random() % (std::min<std::size_t>(LIMIT, 20) + 1); i > 0; i--)
            filled += CHARACTERS[random() % CHARACTERS.size()];
        text = filled;
        // About one text in eight is absent instead of empty or filled.
        if (random() % 8 == 0)
            text = std::nullopt;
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
        // Up to three elements, and often none, which also keeps nested lists small.
        for (std::size_t i = random() % 4; i > 0; i--) {
            // Filled outside of the list, since an element of std::vector<bool> can't be bound to
            // a bool reference.
            T element{};
            Fill(element);
            list.push_back(std::move(element));
        }
    }

private:
    std::mt19937 random;
};

// Begins with a new decoder, so its count of packets starts afresh for each message.
inline std::optional<AnyMessage> Decode(const MessageTable& table, bool isRequest, ByteStringReader& reader) {
    ProtocolDecoder decoder(table);
    return isRequest ? decoder.DecodeRequest(reader) : decoder.DecodeResponse(reader);
}

/// Cuts and changes the bytes behind the command. An exception for the end of the bytes is the worst that may come of
/// it.
inline void ExpectToSurviveDamage(const MessageTable& table, bool isRequest, const Bytes& bytes, unsigned seed) {
    // Needs more than two bytes: the first two hold the command and stay as they are, and the
    // remainder by size - 2 would otherwise divide by zero.
    std::mt19937 random(seed);
    for (int i = 0; i < 10; i++) {
        Bytes damaged = bytes;
        for (int change = 0; change < 3; change++)
            damaged[2 + random() % (bytes.size() - 2)] = static_cast<std::uint8_t>(random());
        // About one copy in four is also shortened, to at least the command and at most one byte
        // less than the whole.
        if (random() % 4 == 0)
            damaged.resize(2 + random() % (bytes.size() - 2));
        try {
            ByteStringReader reader{ByteString(damaged)};
            // A message that was decoded from damaged bytes must also bear being turned into log
            // text.
            if (const auto message = Decode(table, isRequest, reader))
                (void)message->ToLogText();
        } catch (const std::out_of_range&) {
        }
    }
}

/// What a server sees, two digits a byte, with the header's sequence number set to 5.
template <MessageType Message>
std::string OnTheWire(Message message) {
    // The message was passed by value, so the caller's copy keeps its timestamp.
    message.timestamp = 5;
    constexpr std::string_view DIGITS = "0123456789ABCDEF";
    std::string text;
    for (const std::uint8_t byte : ToByteString(message).ToArray()) {
        text += text.empty() ? "" : " ";
        // The upper four bits come first: 0xA5 becomes "A5".
        text += {DIGITS[byte >> 4], DIGITS[byte & 0xF]};
    }
    return text;
}

template <MessageType Message>
void ExpectRoundTrip(const MessageTable& table, unsigned seed) {
    SCOPED_TRACE(TypeName(typeid(Message)));
    Message message;
    RandomFiller filler(seed);
    // Filled separately, because the header isn't among the fields that the next line visits.
    filler.Fill(message.timestamp);
    filler.Fill(message);
    // A status other than 0 is what makes the decoder choose the error class; with 0 it would read
    // an ordinary response.
    if constexpr (ErrorResponseType<Message>)
        message.resultStatus = 5;

    const ByteString bytes = ToByteString(message);
    ByteStringReader reader(bytes);
    const std::optional<AnyMessage> read = Decode(table, RequestType<Message>, reader);
    ASSERT_TRUE(read && read->As<Message>());
    // Bytes left over would mean that reading and writing disagree about the length.
    EXPECT_EQ(reader.Length(), 0U);
    const bool hasOwnTimestamp = table.Find(Message::CmdId)->makeError && ResponseType<Message>;
    if (!hasOwnTimestamp) // else the decoder's count takes its place
        EXPECT_EQ(read->ToByteString(), bytes);
    // JSON carries the timestamp itself, so this comparison holds for the messages excepted above
    // as well.
    EXPECT_EQ(ToByteString(FromJValue<Message>(*ToJValue(message).template As<JsonObject>())), bytes);
    ExpectToSurviveDamage(table, RequestType<Message>, bytes.ToArray(), seed);
}

template <class... Messages>
void ExpectRoundTrips(const MessageTable& table, MessageList<Messages...>) {
    // Added to the number of listed fields, as a response has a timestamp and a status in its
    // header and a request just a timestamp.
    constexpr std::size_t REQUEST_HEADER = 1, RESPONSE_HEADER = 2; // no message lists them
    (ExpectAllFieldsListed<Messages, ResponseType<Messages> ? RESPONSE_HEADER : REQUEST_HEADER>(), ...);
    // An assertion that fails in ExpectRoundTrip leaves that one call, so the other messages and
    // seeds are still tried.
    for (unsigned seed = 0; seed < 20; seed++)
        (ExpectRoundTrip<Messages>(table, seed), ...);
}

}
