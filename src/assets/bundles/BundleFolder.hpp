#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

/// The downloaded bundles on this device, each in a file by its name on the server and its version. Only whole files
/// get such a name. What the disk damages later shows when it is opened.
class BundleFolder {
public:
    /// Looks what is there. An empty folder name stands for a device that keeps nothing.
    void Open(const std::filesystem::path& folderName);

    bool Has(const std::string& file, const std::string& version) const;
    /// In bytes.
    std::int64_t Size() const;
    std::filesystem::path PathOf(const std::string& file, const std::string& version) const {
        return folder / (file + '-' + version);
    }

    /// For any thread. Throws when the device has no room for it; then nothing is left behind.
    static void Write(const std::filesystem::path& path, const std::string& bytes);
    /// It was written: the older version goes.
    void Add(const std::string& file, const std::string& version, std::size_t size);
    void Remove(const std::string& file);
    /// Forgets them all. Whoever asks for that deletes the folder.
    void Clear() { files.clear(); }

    bool IsOpen() const { return !folder.empty(); }

private:
    struct Kept {
        std::string version;
        std::int64_t size;
    };

    void Take(const std::filesystem::directory_entry& entry);

    std::filesystem::path folder;
    std::map<std::string, Kept> files;
};
