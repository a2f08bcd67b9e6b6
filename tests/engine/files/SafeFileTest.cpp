#include "engine/files/SafeFile.hpp"
#include "engine/files/FolderLock.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <cerrno>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

bool isMemoryCard = false; // which can't give one file two names

}

extern "C" int link(const char* from, const char* to) {
    errno = EPERM;
    return isMemoryCard ? -1 : linkat(AT_FDCWD, from, AT_FDCWD, to, 0);
}

namespace {

std::size_t FilesIn(const TemporaryFolder& folder) {
    return static_cast<std::size_t>(std::distance(std::filesystem::directory_iterator(folder.Path()), {}));
}

TEST(SafeFile, KeepsTheBytesBeforeAsThePreviousCopy) {
    for (const bool isOnCard : {false, true}) {
        isMemoryCard = isOnCard;
        const TemporaryFolder folder;
        const SafeFile file(folder.Path() / "file");
        EXPECT_EQ(file.Read(), std::nullopt);
        file.Replace("first");
        EXPECT_EQ(file.ReadPrevious(), std::nullopt);
        file.Replace("second");
        file.Replace("third");
        EXPECT_EQ(file.Read(), "third");
        EXPECT_EQ(file.ReadPrevious(), "second");
        EXPECT_EQ(FilesIn(folder), 2u) << "a helper file was left behind";
    }
    isMemoryCard = false;
}

TEST(SafeFile, IsGoneWithAllCopiesOnceDeleted) {
    const TemporaryFolder folder;
    const SafeFile file(folder.Path() / "file");
    file.Replace("first");
    file.Replace("second");
    file.Delete();
    EXPECT_FALSE(file.Exists());
    EXPECT_EQ(FilesIn(folder), 0u);
    file.Delete();
}

TEST(SafeFile, WhateverElseHasItsNameGivesWay) {
    for (const char* const ending : {"", ".new", ".last", ".old"}) {
        const TemporaryFolder folder;
        const std::filesystem::path path = folder.Path() / "file", other = path.string() + ending;
        SafeFile(path).Replace("first");
        std::filesystem::remove(other);
        std::filesystem::create_directories(other / "within");
        SafeFile(path).Replace("second");
        std::filesystem::remove(other);
        std::filesystem::create_symlink(other, other);
        SafeFile(path).Replace("third");
        EXPECT_EQ(SafeFile(path).Read(), "third") << ending;
    }
}

TEST(SafeFile, FailsWithoutAFolderAndLeavesNothing) {
    const TemporaryFolder folder;
    EXPECT_THROW(SafeFile(folder.Path() / "none" / "file").Replace("text"), std::system_error);
    EXPECT_THROW((void)SafeFile(folder.Path()).Read(), std::system_error);
}

TEST(FolderLock, KeepsOthersOutWhileItIsThere) {
    const TemporaryFolder folder;
    const std::filesystem::path path = folder.Path() / "saves";
    {
        const FolderLock lock(path);
        EXPECT_THROW(FolderLock{path}, std::runtime_error);
        const FolderLock other(folder.Path());
        std::filesystem::remove_all(path);
        EXPECT_THROW(FolderLock{path}, std::runtime_error) << "who has it would write there, too";
    }
    const FolderLock again(path);
}

}
