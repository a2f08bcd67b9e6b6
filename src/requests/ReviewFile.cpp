#include "requests/ReviewFile.hpp"

#include "engine/records/Cipher.hpp"
#include "engine/records/Records.hpp"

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

}

std::optional<NetworkConfig::Servers> ReadReviewFile(const std::string& bytes, const std::string& base64Key,
                                                     const std::string& appVersion) {
    const auto review = FromJsonText<ReviewParameter>(Decipher(bytes, FromBase64(base64Key), ""));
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
