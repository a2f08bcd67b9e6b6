/*
 * Tests the wire format from the bottom up: numbers of variable length, texts limited in UTF-16
 * units, whole messages in bytes and in JSON, and finally packets cut out of a stream. Example
 * supplies a message with many sorts of field, and ReadBack reads its bytes again, so most message
 * tests compare what goes in with what comes out. The tables of cases hold exact bytes, which
 * makes them the reference for anyone who changes the encoding. Bad input must end in an
 * exception, and the tests name its type or its text.
 */
#include "protocol/api/Message.hpp"
#include "protocol/runtime/PacketReader.hpp"

#include <gtest/gtest.h>

#include <limits>

namespace Zephyk::Api {

using namespace Quillet::Runtime;

namespace {

// Wide is 511, which doesn't fit into one byte; the JSON and the wire treat it differently.
enum class Color : std::int32_t { Red, Wide = 0x1FF };

struct Inner {
    String3 name;
    std::vector<std::int32_t> numbers;
    FIELDS(name, numbers)
};

// Has a field for each sort of value that the tests need, among them a list of lists, a vector of
// bits and a secret.
struct Everything : Response<0xA001> {
    std::uint8_t small = 0;
    std::int16_t medium = 0;
    std::int64_t large = 0;
    Color color{};
    std::array<std::uint8_t, 4> address{};
    std::vector<bool> flags;
    std::vector<std::vector<Inner>> nested;
    Secret<String16> token;
    FIELDS(small, medium, large, color, address, flags, nested, token)
};

// Uses values that go wrong easily: a byte above 127, negative numbers, the least 64-bit integer
// and empty lists within a list.
Everything Example() {
    Everything example;
    example.timestamp = 9;
    example.resultStatus = -2;
    example.small = 200;
    example.medium = -300;
    example.large = std::numeric_limits<std::int64_t>::min();
    example.address = {1, 2, 3, 4};
    example.flags = {true, false};
    example.nested = {{{.name = "abc", .numbers = {1, 2}}, {}}, {}};
    example.token = "key";
    return example;
}

Everything ReadBack(const ByteString& bytes) {
    ByteStringReader reader(bytes);
    // ReadMessage begins behind the command, which a decoder would have used to find the type.
    reader.Skip(sizeof(std::uint16_t));
    return ReadMessage<Everything>(reader);
}

TEST(VLong, EncodesEachValueInItsShortestForm) {
    struct Case {
        std::int64_t value;
        Bytes bytes;
    };
    // The last byte has 0x80 set. The first holds the sign in 0x40 and the six lowest bits, later
    // ones seven bits each. 300 is 4 * 64 + 44: 0x2C, then 4 | 0x80 = 0x84. A negative number is
    // stored as its complement: -65 becomes 64 with the sign bit, so 0x40, 0x81. That way the
    // least integer needs no positive counterpart and fits into ten bytes.
    const std::vector<Case> cases{
        {0, {0x80}},
        {63, {0xBF}},
        {64, {0x00, 0x81}},
        {300, {0x2C, 0x84}},
        {5000, {0x08, 0xCE}},
        {8192, {0x00, 0x00, 0x81}},
        {-1, {0xC0}},
        {-64, {0xFF}},
        {-65, {0x40, 0x81}},
        {std::numeric_limits<std::int64_t>::max(), {63, 127, 127, 127, 127, 127, 127, 127, 127, 129}},
        {-5000, {0x47, 0xCE}},
        {std::numeric_limits<std::int64_t>::min(), {127, 127, 127, 127, 127, 127, 127, 127, 127, 129}},
    };
    for (const auto& [value, bytes] : cases) {
        EXPECT_EQ(VLong(value).ToByteString().ToArray(), bytes) << value;
        ByteStringReader reader{ByteString(bytes)};
        EXPECT_EQ(VLong(reader).V(), value);
        EXPECT_EQ(reader.Length(), 0U);
    }
}

TEST(VLong, ReadsLongerFormsAndEndsAfterTenBytes) {
    // The value 1, drawn out by two bytes that add nothing but zeros. Writing wouldn't produce
    // this form, but reading accepts it.
    ByteStringReader padded{Bytes{0x01, 0x00, 0x80}};
    EXPECT_EQ(VLong::Read(padded), 1);
    // Eleven bytes without an end mark: reading stops after the tenth and leaves one, so a number
    // can't swallow the stream.
    ByteStringReader endless{Bytes(11, 0x01)};
    (void)VLong::Read(endless);
    EXPECT_EQ(endless.Length(), 1U);
}

TEST(StringN, CutsToUtf16UnitsBothWays) {
    struct Case {
        std::string text, cut;
    };
    // String3 has room for three units. Letters such as é and 日 count as one whatever their bytes,
    // the emoji as two, so "a😀" just fits and "ab😀" loses half a pair.
    const std::vector<Case> cases{
        {"abcd", "abc"},
        {"éééé", "ééé"},
        {"日本語です", "日本語"},
        {"a😀b", "a😀"},
        {"ab😀", "ab\xEF\xBF\xBD"}, // half of the pair is left
    };
    for (const auto& [text, cut] : cases) {
        // Written by hand with the length in bytes, because a String3 would cut the text before it
        // could be read.
        const ByteString bytes =
            VLong(static_cast<std::int64_t>(text.size())).ToByteString() + ByteString(Bytes(text.begin(), text.end()));
        ByteStringReader reader(bytes);
        String3 read;
        WireReader(reader).Read(read);
        EXPECT_EQ(read.Text(), cut);

        WireWriter writer;
        writer.Write(String3(text));
        // The 1 is the length, which fits into a single byte as long as the text has fewer than
        // 64.
        EXPECT_EQ(writer.Take().size(), 1 + cut.size()) << text;
    }
}

TEST(StringN, ShowsInvalidBytesAsReplacementCharacters) {
    // 0x84 is the length 4. 0xC3 begins a pair that 0xFF doesn't complete, and 0xFF is invalid by
    // itself, so there are two replacements and the b survives.
    ByteStringReader reader{Bytes{0x84, 'a', 0xC3, 0xFF, 'b'}};
    String10 read;
    WireReader(reader).Read(read);
    // The literal is split since b is a hexadecimal digit and would be taken into the escape
    // before it.
    EXPECT_EQ(read.Text(), "a\xEF\xBF\xBD\xEF\xBF\xBD"
                           "b");
}

TEST(Wire, ReadsBackWhatItWrote) {
    const ByteString bytes = ToByteString(Example());
    EXPECT_EQ(ToJValue(ReadBack(bytes)), ToJValue(Example()));
    EXPECT_EQ(ToByteString(ReadBack(bytes)), bytes);
}

TEST(Wire, TruncatedInputThrowsWhereverItEnds) {
    const Bytes bytes = ToByteString(Example()).ToArray();
    // Starts at two bytes, as ReadBack skips the command before it reads anything.
    for (std::size_t length = sizeof(std::uint16_t); length < bytes.size(); length++)
        EXPECT_THROW(ReadBack(Bytes(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(length))),
                     std::out_of_range);
}

TEST(Wire, CountsAreCheckedBeforeAnythingIsAllocated) {
    // Trying to reserve this many elements would give a different exception than the expected
    // out_of_range, or exhaust the memory.
    const Bytes hugeCount = VLong(std::numeric_limits<std::int64_t>::max()).ToByteString().ToArray();
    ByteStringReader listReader{ByteString(hugeCount)};
    std::vector<Inner> list;
    EXPECT_THROW(WireReader(listReader).Read(list), std::out_of_range);
    ByteStringReader textReader{ByteString(hugeCount)};
    String3 text;
    EXPECT_THROW(WireReader(textReader).Read(text), std::out_of_range);
}

TEST(Json, KeepsTheOrderAndReadsBackExactly) {
    // The header comes first, then the fields as FIELDS lists them. The command 0xA001 appears as
    // a signed 16-bit number: 40961 - 65536 = -24575.
    const Json json = ToJValue(Example());
    EXPECT_EQ(json.ToString(),
              R"({"timestamp":9,"cmdid":-24575,"resultStatus":-2,"small":200,"medium":-300,)"
              R"("large":-9223372036854775808,"color":0,"address":[1,2,3,4],"flags":[true,false],)"
              R"("nested":[[{"name":"abc","numbers":[1,2]},{"name":"","numbers":[]}],[]],"token":"key"})");
    EXPECT_EQ(ToJValue(FromJValue<Everything>(*json.As<JsonObject>())), json);
    EXPECT_EQ(ToLogText(Example()).find("key"), std::string::npos) << "a secret in the log";
}

TEST(Json, EnumerationKeepsWhatTheWireCutsOff) {
    Everything wide = Example();
    wide.color = Color::Wide;
    EXPECT_EQ(FromJValue<Everything>(*ToJValue(wide).As<JsonObject>()).color, Color::Wide);
    // One byte is written, so 0x1FF comes back as 0xFF.
    EXPECT_EQ(ReadBack(ToByteString(wide)).color, static_cast<Color>(0xFF));
}

TEST(Json, FirstFailureNamesTheKey) {
    // Returns the text of the exception, or "none" if the object could be read.
    const auto failure = [](const JsonObject& object) -> std::string {
        try {
            (void)FromJValue<Everything>(object);
        } catch (const std::exception& error) {
            return error.what();
        }
        return "none";
    };
    JsonObject object;
    EXPECT_EQ(failure(object), "parameter timestamp not found");
    // The key is there now, but a text isn't accepted as a number even if it consists of digits.
    object.Add("timestamp", std::string("1"));
    EXPECT_EQ(failure(object), "Invalid JSON type for timestamp");
}

TEST(Json, AbsentTextIsNullAndControlsAreEscaped) {
    EXPECT_EQ(ToJValue(String3(std::nullopt)).ToString(), "null");
    // Besides quotes and control characters, U+0085 and U+2028 are escaped, whereas é and the
    // slash are left as they are.
    EXPECT_EQ(Json(std::string("\"\t\x1F\xC2\x85é\xE2\x80\xA8/")).ToString(), "\"\\\"\\t\\u001F\\u0085é\\u2028/\"");
}

TEST(PacketReader, FindsPacketsInChunksOfAnySize) {
    const Packet packet(Bytes{1, 2, 3}, false);
    const Bytes framed = packet.Encode(DummyPacketCipher()).ToByteString().ToArray();
    // A packet within a packet. 0x83 is the length 3, then come the body and its checksum, the
    // complement of the sum of the signed bytes: 1 + 2 + 3 = 6 gives -7, or F9 FF. Around these
    // six bytes are the length -6, written 0xC5, and their own checksum: the sum is -127, its
    // complement 126, or 7E 00.
    EXPECT_EQ(framed, (Bytes{0xC5, 0x83, 1, 2, 3, 0xF9, 0xFF, 0x7E, 0}));
    // Two packets of nine bytes in chunks of 1 to 18, so the cuts fall at each place within a
    // packet, between the two, and after both.
    for (std::size_t chunk = 1; chunk <= 2 * framed.size(); chunk++) {
        const ByteString stream = ByteString(framed) + ByteString(framed);
        PacketReader reader;
        std::vector<Packet> found;
        for (std::size_t at = 0; at < stream.Length(); at += chunk)
            for (const Packet& one : reader.Pickup(stream.GetBytes(at, std::min(at + chunk, stream.Length()))))
                found.push_back(one);
        ASSERT_EQ(found.size(), 2U) << chunk;
        EXPECT_EQ(found[1].Decode(DummyPacketCipher())->Body(), packet.Body());
    }
}

TEST(PacketReader, RefusesWhatCantBeRight) {
    struct Case {
        Bytes bytes;
        std::string failure;
    };
    // The size of the length counts whatever its sign. For the least integer it is 2^63, which a
    // signed 64-bit number can't hold, so the text shows whether it was negated without overflow.
    // In the last case the body is 1 and its checksum should be -2, but 0 was sent.
    const std::vector<Case> cases{
        {VLong(5001).ToByteString().ToArray(), "Invalid Packet Length:Too Long => 5001"},
        {VLong(-5001).ToByteString().ToArray(), "Invalid Packet Length:Too Long => 5001"},
        {VLong(std::numeric_limits<std::int64_t>::min()).ToByteString().ToArray(),
         "Invalid Packet Length:Too Long => 9223372036854775808"},
        {{0x81, 1, 0, 0}, "Packet CRC unmatched 0 <=> -2"},
    };
    for (const auto& [bytes, failure] : cases)
        try {
            (void)PacketReader().Pickup(bytes);
            // Reached if nothing was thrown; without it, a packet that is wrongly accepted would
            // pass the test.
            ADD_FAILURE() << "accepted: " << failure;
        } catch (const std::runtime_error& error) {
            EXPECT_EQ(error.what(), failure);
        }
}

}

}
