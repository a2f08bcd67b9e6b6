#include "requests/ServerSettings.hpp"

#include <gtest/gtest.h>

namespace {

/// What is wrong with the settings when a text stands in place of another.
std::string ErrorWith(const std::string& right, const std::string& wrong) {
    std::string text = R"({
        "product": {"apiServer": "login.test", "dataServer": "https://files.test/", "apiPort": 34210,
                    "infomationAddress": "https://files.test/news",
                    "maintenanceServer": "https://files.test/maintenance.json"},
        "serviceStatusURL": "https://files.test/status.php",
        "verificationPage": "https://pages.test/check", "regionPage": "https://pages.test/region"})";
    text.replace(text.find(right), right.size(), wrong);
    try {
        const ServerSettings settings(text);
    } catch (const std::runtime_error& error) {
        return error.what();
    }
    return "";
}

TEST(ServerSettings, SaysWhichFieldIsWrong) {
    EXPECT_EQ(ErrorWith("login.test", "login.test"), "");
    EXPECT_EQ(ErrorWith("apiServer", "apiSever"), "product.apiSever is no field");
    EXPECT_EQ(ErrorWith("login.test", ""), "product.apiServer is missing");
    EXPECT_EQ(ErrorWith("login.test", "https://login.test"),
              "product.apiServer must be the name of a host, and nothing else");
    EXPECT_EQ(ErrorWith("34210", "342100"), "product.apiPort is no port");
    EXPECT_EQ(ErrorWith("34210", "\"34210\""), "Invalid JSON type for apiPort");
    EXPECT_EQ(ErrorWith("files.test/\"", "files.test\""), "product.dataServer must end with /");
    EXPECT_EQ(ErrorWith("https://pages.test/region", ""), "regionPage is missing");
    EXPECT_EQ(ErrorWith("https://pages.test/check", "pages.test/check"),
              "verificationPage must begin with https:// or http://");
    EXPECT_EQ(ErrorWith("\"serviceStatusURL\"", "\"authorities\": \"roots.pem\", \"serviceStatusURL\""),
              "authorities holds no certificate");
}

}
