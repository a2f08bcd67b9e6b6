#pragma once

#include "engine/records/Compression.hpp"

#include <cstdint>
#include <map>
#include <string>

class Content;

/// The form of asset bundles: files by their paths, compressed as a whole. Equal files give equal bytes.
std::string PackArchive(const std::map<std::string, std::string>& files);
/// Throws when the bytes are no whole archive, or hold too much.
Content UnpackArchive(const std::string& bytes, std::size_t most = MOST_UNPACKED);

/// As the data server states it of its files.
std::uint32_t Crc32(const std::string& bytes);
