#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "engine/records/Cipher.hpp"
#include "shell/platform/NwPushManager.hpp"
#include "shell/platform/QvHVRSystem.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

#include <regex>

namespace {

std::string FromHex(const std::string& text) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < text.size(); i += 2)
        bytes += static_cast<char>(std::stoi(text.substr(i, 2), nullptr, 16));
    return bytes;
}

/// Reads the address as the support does, who knows the key and the salt.
TEST(QvHVRSystem, SupportLearnsWhoAsks) {
    TestGame game;
    game.GetApplication().GetDevice().clock.now = [] { return 1'577'836'800'000; }; // 09:00 in Japan
    const std::string address =
        QvHVRSystem::GetFaqURL("https://help.test/faq", "1234 5678", {.appKey = "key", .salt = "salt", .link = "12"});
    std::smatch part;
    ASSERT_TRUE(std::regex_match(address, part,
                                 std::regex(R"(https://help\.test/faq\?link=12&user_id=salt([0-9A-F]{32})([0-9A-F]+))"
                                            R"(&dt=20200101&tm=0900&rid=(\d{4}))")))
        << address;
    const std::string key = DeriveBytes("9000" + part[3].str() + "10020210" + "key", "salt", 1000, 32);
    EXPECT_EQ(FromBase64(Decipher(FromBase64(FromHex(part[2])), key, FromHex(part[1]))), "1234 5678");
}

TEST(SNSUtility, ReadsEncipheredAndPlainTexts) {
    for (const std::string text : {"", "-1", "an identifier of 32 characters!!"}) {
        EXPECT_NE(SNSUtility::Encrypto(text), text);
        EXPECT_EQ(SNSUtility::Decrypto(SNSUtility::Encrypto(text)), text);
        EXPECT_EQ(SNSUtility::Decrypto(text), text);
    }
    SDKSettings::AttributionData data;
    data.d2 = SNSUtility::Encrypto("-9223372036854775808");
    EXPECT_EQ(data.Secret(), (std::array<std::int64_t, 5>{-1, INT64_MIN, -1, -1, -1}));
}

TEST(NwPushManager, StartsOnlyForPlayersWhoWantMessages) {
    TestGame game;
    const PushService& service = game.GetApplication().GetDevice().push;
    auto& options = Saves().common;
    options.UpdateIsEventNotice(false);
    NwPushManager::Instance()->Initialize();
    EXPECT_FALSE(service.IsRunning());
    options.UpdateIsEventNotice(true);
    options.UpdateViewLanguage(Language::French);
    NwPushManager::Instance()->Initialize();
    EXPECT_TRUE(service.IsRunning());
    EXPECT_EQ(service.tags.at("LanguageCode"), "fr");
}

}
