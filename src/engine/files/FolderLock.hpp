#pragma once

#include <filesystem>

/// Keeps a folder for this program alone until the object goes, or the program ends however it may; also when somebody
/// deletes the folder and makes it anew. Makes it when there is none.
class FolderLock {
public:
    /// Throws when another program has it, or nobody may write there.
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

private:
    const int name, place;
};
