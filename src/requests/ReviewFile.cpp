#include "requests/ReviewFile.hpp"

#include "engine/records/Records.hpp"

#include <openssl/evp.h>

#include <array>
#include <memory>

namespace {

struct ReviewParameter {
    bool review = false;
    std::string review_login_server; // the text of a LoginParameter
    std::string review_resource_server, rom_version;
    FIELDS(review, review_login_server, review_resource_server, rom_version)
};

struct LoginParameter {
    std::string server;
    int port = 0;
    std::string v6domain, maintenance;
    FIELDS(server, port, v6domain, maintenance)
};

using Key = std::array<unsigned char, 33>; // the last byte is the padding of its text

std::string AESDecrypt(const std::string& bytes, const std::string& base64Key) {
    Key key{};
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    std::string text(bytes.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    auto* const output = reinterpret_cast<unsigned char*>(text.data());
    int length = 0, rest = 0;
    const bool isOk =
        base64Key.size() == 44 &&
        EVP_DecodeBlock(key.data(), reinterpret_cast<const unsigned char*>(base64Key.data()), 44) == int(key.size()) &&
        EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_ecb(), nullptr, key.data(), nullptr) == 1 &&
        EVP_DecryptUpdate(cipher.get(), output, &length, reinterpret_cast<const unsigned char*>(bytes.data()),
                          int(bytes.size())) == 1 &&
        EVP_DecryptFinal_ex(cipher.get(), output + length, &rest) == 1;
    if (!isOk)
        throw std::runtime_error("not enciphered with this key");
    text.resize(std::size_t(length + rest));
    return text;
}

}

std::optional<NetworkConfig::Servers> ReadReviewFile(const std::string& bytes, const std::string& base64Key,
                                                     const std::string& appVersion) {
    const auto review = FromJsonText<ReviewParameter>(AESDecrypt(bytes, base64Key));
    if (!review.review || review.rom_version != appVersion || review.review_login_server.empty() ||
        review.review_resource_server.empty())
        return std::nullopt;
    const auto login = FromJsonText<LoginParameter>(review.review_login_server);
    if (login.server.empty() || login.port < 1 || login.port > 65535)
        return std::nullopt;
    return NetworkConfig::Servers{.apiServer = login.server,
                                  .apiPort = login.port,
                                  .v6ApiDomain = login.v6domain,
                                  .dataServer = review.review_resource_server + "clientdata/Uploads/",
                                  .infomationAddress = review.review_resource_server + "information",
                                  .maintenanceServer = login.maintenance};
}
