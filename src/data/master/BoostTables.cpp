#include "data/master/BoostTables.hpp"

#include "data/master/BoostGroup.hpp"
#include "data/master/MasterReader.hpp"
#include "data/records/LocalSave.hpp"

std::vector<std::string> BoostTables::NamesOfFiles(std::string_view group) {
    std::vector<std::string> names;
    const auto tables = MasterReader::ReadGroup<BoostGroup>(group);
    for (const boost_param_master& board : tables->Table<boost_param_master>().Rows())
        names.push_back(board.format());
    return names;
}

void BoostTables::CheckFile(const std::string& name, std::string_view row) {
    if (MasterReader::ReadRow<boost_param_master>(row).format() != name)
        throw std::runtime_error("this is not " + name);
}

OriginalMasterData::Group BoostTables::ReadGroup(std::string_view group, const std::filesystem::path& folder) {
    auto whole = std::make_shared<BoostGroup>(*MasterReader::ReadGroup<BoostGroup>(group));
    std::vector<boost_param_master> boards = whole->Table<boost_param_master>().Rows();
    for (boost_param_master& board : boards)
        if (board.table.empty())
            board = MasterReader::ReadRow<boost_param_master>(
                LocalSave::ReadText(folder / LocalSave::GetHash(board.format())));
    std::get<MasterTable<boost_param_master>>(whole->tables) = MasterTable<boost_param_master>(std::move(boards));
    return whole;
}
