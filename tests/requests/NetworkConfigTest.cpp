#include "requests/NetworkConfig.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "requests/ServerAccess.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "standin/data/DataServer.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

#include <openssl/evp.h>

namespace {

class NetworkConfigTest : public testing::Test {
protected:
    NetworkConfigTest() {
        game.GoTo("Home");
        config().product.dataServer = server.Address();
    }

    static NetworkConfig& config() { return *NetworkConfig::Instance(); }
    bool Finishes(const RoutineHandle& routine) {
        return game.RunUntil([&] { return !routine->KeepWaiting(); });
    }
    void ExpectError(const std::string& code) {
        ASSERT_TRUE(game.ShowsPart(code)) << code;
        game.RunSeconds(1);
    }
    void GoOn() { Finger(game).Tap(TestGame::TopDialog().buttonCenter->GetGameObject()); }

    SmallGame game;
    StandIn::DataServer server;
};

TEST_F(NetworkConfigTest, TheIndexNamesTodaysFolders) {
    Mirror::VersionData& required = Player().version;
    required.Update({.masterCdnVersion = -1, .assetVersion = -1, .androidRomVersion = -1}); // which is none
    EXPECT_EQ(required.romRequireMajorVersion, 0);
    server.SetFile("index", "<html>Log in to this network, please</html>");
    const RoutineHandle bootstrap = config().StartCoroutine(config().Initialize());
    ExpectError("NC009999");
    server.SetFault("index", {.status = 404});
    GoOn();
    ExpectError("NC000404");
    config().product.dataServer = "http://127.0.0.1:1/"; // where nobody answers
    GoOn();
    ExpectError("NC009999");
    config().product.dataServer = server.Address();
    server.SetFile("index", "0000000014000000010C0000");
    GoOn();
    ASSERT_TRUE(Finishes(bootstrap));
    EXPECT_EQ(config().AssetBundleURL(), server.Address() + "b4b14c463d38fee1be19e6d501567baf8e641db7/a/");
    EXPECT_EQ(config().MasterDataURL(), server.Address() + NetworkConfig::GetDirectoryName(20, "master") + "/m/");
    EXPECT_EQ(required.romRequireMajorVersion, 1);
    EXPECT_EQ(required.romRequireMinorVersion, 3);
}

/// As the deployment does it.
std::string Encipher(std::string text, const std::string& key) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    std::string bytes(text.size() + 32, '\0');
    auto* const output = reinterpret_cast<unsigned char*>(bytes.data());
    int length = 0, rest = 0;
    EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_ecb(), nullptr, reinterpret_cast<const unsigned char*>(key.data()),
                       nullptr);
    EVP_EncryptUpdate(cipher.get(), output, &length, reinterpret_cast<const unsigned char*>(text.data()),
                      int(text.size()));
    EVP_EncryptFinal_ex(cipher.get(), output + length, &rest);
    bytes.resize(std::size_t(length + rest));
    return bytes;
}

TEST_F(NetworkConfigTest, AVersionUnderReviewPlaysOnServersOfItsOwn) {
    const std::string file = Encipher(R"({"review": true, "review_resource_server": "https://review.test/",
        "review_login_server": "{\"server\": \"login.test\", \"port\": 5, \"v6domain\": \".v6\", \"maintenance\": \"m\"}",
        "rom_version": "1.2"})",
                                      std::string(32, 'k'));
    config().examinationURL = server.Address() + "review";
    config().examinationKey = "a2tra2tra2tra2tra2tra2tra2tra2tra2tra2tra2s=";
    config().appVersion = "1.2";
    server.SetFile("review", file);
    ASSERT_TRUE(Finishes(config().StartCoroutine(config().CheckReview())));
    EXPECT_EQ(config().ApiServer(), "login.test");
    EXPECT_EQ(config().DataServer(), "https://review.test/clientdata/Uploads/");

    // The same machine by a name that could be anybody's.
    config().examinationURL.replace(config().examinationURL.find("127.0.0.1"), 9, "127.1");
    for (const bool isSafe : {true, false}) {
        config().useSSL = isSafe;
        ASSERT_TRUE(Finishes(config().StartCoroutine(config().CheckReview())));
        EXPECT_EQ(config().IsReview(), !isSafe);
    }

    for (const auto& [version, bytes] : {std::pair("1.3", file), std::pair("1.2", std::string("no such file"))}) {
        config().appVersion = version;
        server.SetFile("review", bytes);
        ASSERT_TRUE(Finishes(config().StartCoroutine(config().CheckReview())));
        EXPECT_FALSE(config().IsReview());
        EXPECT_EQ(config().ApiServer(), "127.0.0.1");
    }
}

TEST_F(NetworkConfigTest, TheServiceTellsWhetherItHasEnded) {
    config().serviceStatusURL = server.Address() + "status";
    server.SetFile("status", R"({"status": 1})");
    ASSERT_TRUE(Finishes(config().StartCoroutine(config().GetServiceStatus())));
    EXPECT_EQ(config().ServiceStatus(), NetworkConfig::ServiceStatusType::End);

    server.SetFault("status", {.status = 503});
    config().StartCoroutine(config().GetServiceStatus());
    ExpectError("SS000503");
    GoOn();
    EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == "InitialLoad"; }));
    EXPECT_EQ(config().ServiceStatus(), NetworkConfig::ServiceStatusType::End);
}

TEST(ServerAccess, AnAgentIsFoundByNameOnlyWhereItHasOne) {
    const Zephyk::Api::EndPoint agent{.address = {10, 20, 30, 40}, .port = 5};
    struct Case {
        bool usesV6;
        const char *domain, *host;
        std::vector<std::string> names;
    };
    for (const Case& given : {Case{true, ".agents.test", "10-20-30-40.agents.test", {"10-20-30-40.agents.test"}},
                              {false, ".agents.test", "10.20.30.40", {"10-20-30-40.agents.test"}},
                              {true, "", "10.20.30.40", {"10.20.30.40", "login.test"}}}) {
        const ServerAddress address = AgentAddress(agent, given.domain, "login.test", given.usesV6);
        EXPECT_EQ(address.host, given.host);
        EXPECT_EQ(address.names, given.names);
        EXPECT_EQ(address.usesV6, address.host == "10-20-30-40.agents.test");
    }
}

}
