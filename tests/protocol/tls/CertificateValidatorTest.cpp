#include "protocol/tls/CertStore.hpp"
#include "standin/server/TestAuthority.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>
#include <openssl/x509.h>

#include <algorithm>
#include <array>
#include <span>

namespace Quillet::Runtime::IO {

using StandIn::TestAuthority;

namespace {

TEST(CertificateValidator, TrustsWhomItShould) {
    const TestAuthority root, expired({.name = "expired", .isAuthority = true, .ends = "20200101000000Z"}), stranger,
        between(root, {.name = "between", .isAuthority = true}),
        deputy(stranger, {.name = "deputy", .isAuthority = true});
    CertStore::Add(TestAuthority().Root()); // of the same name as the one that signs
    CertStore::Add(root.Root());
    CertStore::Add(expired.Root());
    CertStore::Add(deputy.Root());

    const TestAuthority::Owner owner{.name = "game.test", .alternativeNames = "DNS:game.test,IP:127.0.0.1"};
    const auto issue = [&owner](const TestAuthority& authority) { return authority.Issue(owner); };
    const TestAuthority impostor(root, owner);
    const struct {
        const char* what;
        std::vector<Certificate> chain;
        std::vector<std::string> serverNames;
        bool isTrusted;
    } cases[] = {
        {"signed by a stored one", {issue(root)}, {"game.test"}, true},
        {"reached by address", {issue(root)}, {"127.0.0.1"}, true},
        {"signed by a stored one that is no root", {issue(deputy)}, {"game.test"}, true},
        {"through an authority in between", {issue(between), between.Root()}, {"game.test"}, true},
        {"ends with a stored one", {issue(root), root.Root()}, {"game.test"}, true},
        {"made out to another name", {issue(root)}, {"other.test"}, false},
        {"made out to one of its names", {issue(root)}, {"10.0.0.7", "game.test"}, true},
        {"no name to expect", {issue(root)}, {""}, false},
        {"the subject's name does not count", {root.Issue({.name = "game.test"})}, {"game.test"}, false},
        {"signed with another key", {issue(stranger)}, {"game.test"}, false},
        {"not signed by the next one", {issue(root), between.Root()}, {"game.test"}, false},
        {"signed by somebody who is no authority", {issue(impostor), impostor.Root()}, {"game.test"}, false},
        {"signed by an expired authority", {issue(expired)}, {"game.test"}, false},
        {"out of date",
         {root.Issue({.alternativeNames = "DNS:game.test", .ends = "20200101000000Z"})},
         {"game.test"},
         false},
        {"no certificate", {}, {"game.test"}, false},
    };
    for (const auto& each : cases)
        EXPECT_EQ(BCCertificateValidator().Validate(each.chain, each.serverNames), each.isTrusted) << each.what;
}

TEST(CertStore, OneDamagedCertificateCostsNoOther) {
    const std::size_t before = CertStore::Certificates().size();
    const std::string first = TestAuthority().RootPem(), second = TestAuthority().RootPem();
    const std::string cut = first.substr(0, first.size() / 2);
    CertStore::AddAll(cut + "\n" + second + cut + "*\n-----END CERTIFICATE-----\n" + first);
    EXPECT_EQ(CertStore::Certificates().size(), before + 2);
}

TEST(CertStore, HoldsThePublicAuthoritiesOnce) {
    const std::size_t before = CertStore::Certificates().size();
    CALoader::load(Content(CONTENT_FOLDER));
    CALoader::load(Content(CONTENT_FOLDER));
    const std::vector<Certificate> all = CertStore::Certificates();
    ASSERT_EQ(all.size(), before + 5);
    const std::array<std::array<std::uint8_t, 3>, 5> fingerprints{
        {{0xFF, 0x85, 0x6A}, {0xE6, 0x68, 0x3E}, {0x08, 0x29, 0x7A}, {0xC7, 0x90, 0xB4}, {0x43, 0x48, 0xA0}}};
    for (std::size_t i = 0; i < fingerprints.size(); i++) {
        std::array<std::uint8_t, EVP_MAX_MD_SIZE> digest{};
        unsigned length = 0;
        X509_digest(all[before + i].get(), EVP_sha256(), digest.data(), &length);
        EXPECT_TRUE(std::ranges::equal(fingerprints[i], std::span(digest).first(3))) << "certificate " << i;
    }
}

}
}
