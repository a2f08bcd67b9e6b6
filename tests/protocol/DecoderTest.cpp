/*
 * Tests the decoder of server responses against the table of agent messages: how many commands the
 * table holds, how a failed response is read with and without an error class, and what random
 * bytes do. A packet here is a little-endian command of two bytes, eight bytes of timestamp, two
 * of result status, and then the body. The decoder counts the packets it is given, so the tests
 * that look at timestamps depend on the order of their calls.
 */
#include "protocol/api/AgentMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"

#include <gtest/gtest.h>

#include <random>

namespace Zephyk::Api {

using namespace Quillet::Runtime;

namespace {

// The reader is new for each packet while the decoder is the caller's, so its count of packets
// goes on from call to call.
std::optional<AnyMessage> Decode(ProtocolDecoder& decoder, Bytes bytes) {
    ByteStringReader reader{ByteString(std::move(bytes))};
    return decoder.DecodeResponse(reader);
}

TEST(AgentMessages, KnowsEveryCommand) {
    std::size_t requests = 0, responses = 0, errors = 0;
    for (const auto& [id, command] : AgentMessages().Commands()) {
        // A null function pointer means that the command lacks this direction or has no error
        // class, so each comparison adds 0 or 1.
        requests += command.readRequest != nullptr;
        responses += command.readResponse != nullptr;
        errors += command.makeError != nullptr;
    }
    EXPECT_EQ(AgentMessages().Commands().size(), 183U);
    EXPECT_EQ(requests, 176U) << "seven come unasked";
    EXPECT_EQ(responses, 181U) << "two get no reply";
    EXPECT_EQ(errors, 11U);
}

TEST(ProtocolDecoder, FailureOfACommandWithAnErrorClassIsReadWithoutItsBody) {
    ProtocolDecoder decoder(AgentMessages());
    // The bytes are command 0x7FFF, which the table doesn't know. The result is empty, with no
    // exception.
    EXPECT_FALSE(Decode(decoder, {0xFF, 0x7F}));
    // Command 1 with a timestamp of nines and status 5. The nines don't reach the message: its
    // timestamp is the decoder's count instead.
    const auto failed = Decode(decoder, {1, 0, 9, 9, 9, 9, 9, 9, 9, 9, 5, 0});
    ASSERT_TRUE(failed && failed->As<HelloErrorResponse>());
    EXPECT_EQ(failed->As<HelloErrorResponse>()->resultStatus, 5);
    EXPECT_EQ(failed->As<HelloErrorResponse>()->timestamp, 1) << "the number of packets before, unknown ones too";

    // Status 0 makes the same command an ordinary response, so the eight bytes behind the header
    // are read as the uid.
    const auto succeeded = Decode(decoder, {1, 0, 9, 9, 9, 9, 9, 9, 9, 9, 0, 0, 7, 0, 0, 0, 0, 0, 0, 0});
    ASSERT_TRUE(succeeded && succeeded->As<HelloResponse>());
    EXPECT_EQ(succeeded->As<HelloResponse>()->uid, 7);
}

TEST(ProtocolDecoder, OtherFailuresCarryTheirWholeBody) {
    ProtocolDecoder decoder(AgentMessages());
    GetOptionsResponse response;
    response.timestamp = 3;
    response.resultStatus = 20;
    response.userSetting.languageId = 2;
    const auto decoded = Decode(decoder, ToByteString(response).ToArray());
    ASSERT_TRUE(decoded && decoded->As<GetOptionsResponse>());
    // Comes from the packet itself, since this command is decoded as its normal response; a count
    // would be 0 for the first packet.
    EXPECT_EQ(decoded->As<GetOptionsResponse>()->timestamp, 3);
    EXPECT_EQ(decoded->As<GetOptionsResponse>()->userSetting.languageId, 2);
    // A header of command 0x1003 with status 20 and nothing behind it: the body is still expected,
    // so reading runs off the end.
    EXPECT_THROW(Decode(decoder, {0x03, 0x10, 0, 0, 0, 0, 0, 0, 0, 0, 20, 0}), std::out_of_range);
}

/// Whatever a server sends, an exception is the worst that may come of it.
TEST(ProtocolDecoder, SurvivesNonsense) {
    std::mt19937 random(1);
    ProtocolDecoder decoder(AgentMessages());
    int decoded = 0;
    for (const auto& [id, command] : AgentMessages().Commands())
        for (int i = 0; i < 200; i++) {
            // Two to 201 bytes, so there is room for the command that is stored over the first
            // two.
            Bytes bytes(2 + random() % 200);
            for (std::uint8_t& byte : bytes)
                byte = static_cast<std::uint8_t>(random() % 4 == 0 ? 0x80 | random() % 4 : random());
            StoreLE(bytes.data(), id);
            try {
                // An exception other than out_of_range is not caught and fails the test.
                decoded += Decode(decoder, bytes).has_value();
            } catch (const std::out_of_range&) {
            }
        }
    // If the nonsense were refused each time, the code behind the headers would hardly have been
    // tried.
    EXPECT_GT(decoded, 0);
}

}

}
