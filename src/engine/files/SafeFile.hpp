#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// All of it. Nothing when there is no such file; throws when it can't be read.
std::optional<std::string> ReadFromDisk(const std::filesystem::path& path);

/// A file that is only ever replaced as a whole: whoever reads it, also after a crash or on a full disk, finds the old
/// bytes or the new ones. Failures throw. A folder that has its name, or whatever else is no file, gives way to it.
class SafeFile {
public:
    explicit SafeFile(std::filesystem::path path) : path(std::move(path)) {}

    /// Keeps the bytes that were there as the previous copy, unless they can be had again.
    void Replace(std::string_view bytes, bool keepsPrevious = true) const;
    /// With all its copies.
    void Delete() const;
    /// Keeps the bytes that are there now under another name, out of reach of later writes.
    void SetAside() const;

    /// Nothing when there is no such file.
    std::optional<std::string> Read() const { return ReadFromDisk(path); }
    std::optional<std::string> ReadPrevious() const { return ReadFromDisk(Copy(".old")); }
    /// Also true when its folder can't be looked into.
    bool Exists() const;

private:
    std::filesystem::path Copy(const char* ending) const { return path.string() + ending; }

    std::filesystem::path path;
};

/// How a write ended.
enum class Written { Well, Badly, DiskIsFull };
/// What the write throws is logged.
Written TryToWrite(const std::function<void()>& write);

/// Also in place of a file that has its name.
void CreateFolder(const std::filesystem::path& folder);

/// Creates or empties the file, and returns only when its bytes are on the disk. Only the owner may read it.
void WriteToDisk(const std::filesystem::path& path, std::string_view bytes);
