#include "engine/core/Content.hpp"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <stdexcept>

std::optional<std::filesystem::path> Content::FileOf(std::string_view path) const {
    const std::filesystem::path relative(path);
    const bool leadsOut = relative.is_absolute() || std::ranges::find(relative, "..") != relative.end();
    if (!folder || leadsOut || path.find('\0') != path.npos || !std::filesystem::is_regular_file(*folder / relative))
        return std::nullopt;
    return *folder / relative;
}

bool Content::Has(std::string_view path) const {
    return added.contains(path) || FileOf(path);
}

std::string Content::Read(std::string_view path) const {
    if (const auto text = added.find(path); text != added.end())
        return text->second;
    const auto file = FileOf(path);
    std::ifstream stream;
    if (file)
        stream.open(*file, std::ios::binary);
    if (!stream.is_open())
        throw std::runtime_error("no content " + std::string(path));
    return std::string(std::istreambuf_iterator(stream), {});
}
