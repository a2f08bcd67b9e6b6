#pragma once

#include <cstdint>
#include <map>
#include <string>

class Content;

/// The form of asset bundles: files by their paths, compressed as a whole. Equal files give equal bytes.
std::string PackArchive(const std::map<std::string, std::string>& files);
/// Throws when the bytes are no whole archive.
Content UnpackArchive(const std::string& bytes);

/// As the data server states it of its files.
std::uint32_t Crc32(const std::string& bytes);
