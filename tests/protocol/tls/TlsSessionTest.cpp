#include "protocol/tls/TlsSession.hpp"

#include <gtest/gtest.h>
#include <openssl/ssl.h>

#include <map>

namespace Quillet::Runtime::IO {

namespace {

/// Reads the greeting that a client sends first.
struct Greeting {
    explicit Greeting(Bytes record) : bytes(std::move(record)) {}

    std::size_t Take(int width) {
        std::size_t number = 0;
        for (int i = 0; i < width; i++)
            number = number << 8 | bytes.at(position++);
        return number;
    }
    std::vector<std::size_t> TakeNumbers(int widthOfLength, int width) {
        std::vector<std::size_t> numbers(Take(widthOfLength) / static_cast<std::size_t>(width));
        for (std::size_t& number : numbers)
            number = Take(width);
        return numbers;
    }

    Bytes bytes;
    std::size_t position = 0;
};

/// Some builds of OpenSSL leave it out.
bool HasPlainDiffieHellman() {
    const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context(SSL_CTX_new(TLS_client_method()), &SSL_CTX_free);
    return SSL_CTX_set_cipher_list(context.get(), "DHE-RSA-AES128-SHA:@SECLEVEL=0") == 1;
}

TEST(TlsSession, OffersWhatServersKnow) {
    Greeting greeting(TlsSession([](const auto&) { return true; }).TakeOutput());
    EXPECT_EQ(greeting.Take(3), 0x160303U) << "a handshake record of TLS 1.2";
    greeting.Take(2);
    EXPECT_EQ(greeting.Take(1), 1U);
    greeting.Take(3);
    EXPECT_EQ(greeting.Take(2), 0x0303U);
    greeting.position += 32;
    EXPECT_EQ(greeting.Take(1), 0U) << "no session to resume";
    std::vector<std::size_t> suites{0xC02B, 0xC023, 0xC009, 0xC02F, 0xC027, 0xC013, 0x00A2, 0x0040,
                                    0x0032, 0x009E, 0x0067, 0x0033, 0x009C, 0x003C, 0x002F, 0x00FF};
    if (!HasPlainDiffieHellman())
        suites.erase(suites.begin() + 6, suites.begin() + 12);
    std::vector<std::size_t> offered = greeting.TakeNumbers(2, 2);
    EXPECT_EQ(greeting.TakeNumbers(1, 1), std::vector<std::size_t>{0}) << "no compression";

    std::map<std::size_t, Bytes> extensions;
    greeting.Take(2);
    while (greeting.position < greeting.bytes.size()) {
        const std::size_t kind = greeting.Take(2), length = greeting.Take(2);
        const auto begin = greeting.bytes.begin() + static_cast<std::ptrdiff_t>(greeting.position);
        extensions[kind] = Bytes(begin, begin + static_cast<std::ptrdiff_t>(length));
        greeting.position += length;
    }
    if (extensions.erase(0xFF01)) // so OpenSSL 3.5 says what was a suite before: it lets nobody renegotiate unnoticed
        offered.push_back(0x00FF);
    EXPECT_EQ(offered, suites);
    const std::map<std::size_t, Bytes> expected{
        {10, {0, 4, 0, 23, 0, 24}},
        {11, {3, 0, 1, 2}},
        {13, {0, 30, 2, 1, 3, 1, 4, 1, 5, 1, 6, 1, 2, 2, 3, 2, 4, 2, 5, 2, 6, 2, 2, 3, 3, 3, 4, 3, 5, 3, 6, 3}},
        {22, {}},
        {23, {}}};
    EXPECT_EQ(extensions, expected);
}

}
}
