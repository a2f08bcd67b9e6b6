#pragma once

#include "data/master/OriginalMasterData.hpp"

#include <filesystem>
#include <vector>

/// The boost group is the only one with more than one file: what the panels of a board add and cost lies in a file for
/// each board. All of this throws when a text is malformed.
struct BoostTables {
    /// The files that go with the group's own.
    static std::vector<std::string> NamesOfFiles(std::string_view group);

    /// Only to see whether it is the file of this name.
    static void CheckFile(const std::string& name, std::string_view row);

    /// The whole group, with what the folder has of it. A row that has its entries with it needs no file.
    static OriginalMasterData::Group ReadGroup(std::string_view group, const std::filesystem::path& folder);
};
