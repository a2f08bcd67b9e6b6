#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// The files that the game shows, by path: "scenes/Home.json".
class Content {
public:
    Content() = default;
    explicit Content(std::filesystem::path folder) : folder(std::move(folder)) {}

    /// In place of a file of the folder, or beside them.
    void Add(const std::string& path, std::string text) { added[path] = std::move(text); }

    /// Files that aren't there from now on.
    void Hide(const std::vector<std::string>& paths) { hidden.insert(paths.begin(), paths.end()); }

    bool Has(std::string_view path) const;
    /// Those below a folder such as "sprites/items/", sorted; all without one.
    std::vector<std::string> PathsIn(std::string_view folderName = "") const;
    /// What lies in a folder such as "characters", sorted and without endings.
    std::vector<std::string> NamesIn(std::string_view folderName) const;

    /// Throws when there is no such file.
    std::string Read(std::string_view path) const;

private:
    /// Names also come from the server: none may lead out of the folder.
    std::optional<std::filesystem::path> FileOf(std::string_view path) const;

    std::optional<std::filesystem::path> folder;
    std::map<std::string, std::string, std::less<>> added;
    std::set<std::string, std::less<>> hidden;
};
