#pragma once

#include "engine/records/Md5.hpp"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// The master files on the device. For any thread.
class MasterFiles {
public:
    explicit MasterFiles(std::filesystem::path folder) : folder(std::move(folder)) {}

    /// The text in the bytes that the data server sends: compressed, and with every bit turned round. Bytes that are
    /// not compressed are taken as they stand.
    static std::string Unpack(std::string sent);

    /// Nothing when there is no such file. Throws when it can't be read.
    std::optional<std::string> Read(std::string_view name) const;

    /// The old file stays until the new one is whole. Throws when that fails, after a few tries.
    void Write(std::string_view name, std::string text) const;

    void Delete(std::string_view name) const;

private:
    std::filesystem::path PathOf(std::string_view name) const { return folder / Md5Text(name); }

    std::filesystem::path folder;
};
