#include "engine/device/KeyStore.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <fstream>
#include <gtest/gtest.h>

namespace {

constexpr const char* SECRET = "0f8fad5b-d9cb-469f-a165-70867728950e";

TEST(KeyStore, OpensWhatItSealedAlsoAfterARestart) {
    const TemporaryFolder folder;
    const std::string sealed = KeyStore(folder.Path() / "keys").Seal(SECRET);
    EXPECT_EQ(sealed.find(SECRET), std::string::npos);
    EXPECT_EQ(KeyStore(folder.Path() / "keys").Open(sealed), SECRET);
    EXPECT_NE(KeyStore(folder.Path() / "keys").Seal(SECRET), sealed) << "a nonce was used twice";
}

TEST(KeyStore, OpensTextsOfEachLength) { // the padding of Base64 differs
    const TemporaryFolder folder;
    const KeyStore store(folder.Path() / "keys");
    for (const std::string text : {"", "a", "ab", "abc"})
        EXPECT_EQ(store.Open(store.Seal(text)), text);
}

TEST(KeyStore, OneDamagedCopyCostsNothing) {
    const TemporaryFolder folder;
    const KeyStore store(folder.Path() / "keys");
    const std::string sealed = store.Seal(SECRET);
    for (const char* const name : {"keys", "keys.2", "keys"}) { // each time the other one must have been mended
        std::filesystem::resize_file(folder.Path() / name, 0);
        EXPECT_EQ(store.Open(sealed), SECRET) << name;
    }
    std::ofstream(folder.Path() / "keys") << std::string(72, 'x');
    EXPECT_EQ(store.Open(sealed), SECRET) << "a wrong key was trusted";

    for (const char* const name : {"keys", "keys.2"})
        std::filesystem::resize_file(folder.Path() / name, 0);
    EXPECT_THROW((void)store.Open(sealed), std::runtime_error);
    EXPECT_EQ(store.Open(store.Seal(SECRET)), SECRET) << "no account could be kept here any more";
    EXPECT_THROW((void)store.Open(sealed), std::runtime_error);
    for (const char* const name : {"keys", "keys.2"}) {
        std::filesystem::remove(folder.Path() / name);
        std::filesystem::create_symlink(name, folder.Path() / name);
    }
    EXPECT_THROW((void)store.Seal(SECRET), std::runtime_error) << "a key that can't be read now may be whole";
}

TEST(KeyStore, OnlyTheOwnerReadsTheKey) {
    const TemporaryFolder folder;
    (void)KeyStore(folder.Path() / "keys").Seal(SECRET);
    const auto others = std::filesystem::perms::group_all | std::filesystem::perms::others_all;
    EXPECT_EQ(std::filesystem::status(folder.Path() / "keys").permissions() & others, std::filesystem::perms::none);
}

TEST(KeyStore, RefusesWhatWasChangedOrSealedElsewhere) {
    const TemporaryFolder folder;
    const KeyStore store(folder.Path() / "keys");
    const std::string sealed = store.Seal(SECRET);
    std::string changed = sealed;
    changed[20] = changed[20] == 'A' ? 'B' : 'A';
    for (const std::string& text : {changed, sealed.substr(0, 10), std::string("1:"), std::string("1:****")})
        EXPECT_THROW((void)store.Open(text), std::runtime_error) << text;
    EXPECT_THROW((void)KeyStore(folder.Path() / "other").Open(sealed), std::runtime_error);
}

}
