#include "engine/files/Content.hpp"

#include "engine/files/SafeFile.hpp"

#include <algorithm>
#include <set>
#include <stdexcept>

std::optional<std::filesystem::path> Content::FileOf(std::string_view path) const {
    const std::filesystem::path relative(path);
    const bool leadsOut = relative.is_absolute() || std::ranges::find(relative, "..") != relative.end();
    if (!folder || leadsOut || hidden.contains(path) || path.find('\0') != path.npos ||
        !std::filesystem::is_regular_file(*folder / relative))
        return std::nullopt;
    return *folder / relative;
}

bool Content::Has(std::string_view path) const {
    return (added.contains(path) && !hidden.contains(path)) || FileOf(path);
}

std::vector<std::string> Content::PathsIn(std::string_view folderName) const {
    std::set<std::string> paths;
    if (folder && std::filesystem::is_directory(*folder / folderName))
        for (const auto& file : std::filesystem::recursive_directory_iterator(*folder / folderName))
            if (const std::string path = file.path().lexically_relative(*folder);
                file.is_regular_file() && !hidden.contains(path))
                paths.insert(path);
    for (const auto& [path, text] : added)
        if (path.starts_with(folderName) && !hidden.contains(path))
            paths.insert(path);
    return {paths.begin(), paths.end()};
}

std::vector<std::string> Content::NamesIn(std::string_view folderName) const {
    std::set<std::string> names;
    if (folder && std::filesystem::is_directory(*folder / folderName))
        for (const auto& file : std::filesystem::directory_iterator(*folder / folderName))
            if (!hidden.contains(file.path().lexically_relative(*folder).string()))
                names.insert(file.path().stem());
    for (const auto& [path, text] : added)
        if (const std::filesystem::path file(path); file.parent_path() == folderName && !hidden.contains(path))
            names.insert(file.stem());
    return {names.begin(), names.end()};
}

std::string Content::Read(std::string_view path) const {
    if (const auto text = added.find(path); text != added.end() && !hidden.contains(path))
        return text->second;
    const auto file = FileOf(path);
    if (std::optional<std::string> text = file ? ReadFromDisk(*file) : std::nullopt)
        return std::move(*text);
    throw std::runtime_error("no content " + std::string(path));
}
