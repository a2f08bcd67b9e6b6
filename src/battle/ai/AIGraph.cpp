#include "battle/ai/AIGraph.hpp"

#include <algorithm>
#include <map>

AISaveData AISaveDataDevelop::ToRuntime() const {
    std::map<std::string, std::int32_t> ids;
    for (std::size_t i = 0; i < NodeList.size(); i++)
        ids[NodeList[i].Name] = std::int32_t(i);

    AISaveData graph;
    for (const AINodeDetaDevelop& node : NodeList) {
        AINodeDeta& added = graph.NodeList.emplace_back(AINodeDeta{.ActionList = node.ActionList});
        for (const AITransDataDevelop& transition : node.TransList) {
            added.TransList.push_back(transition);
            if (const auto target = ids.find(transition.TransName); target != ids.end())
                added.TransList.back().NextId = target->second;
        }
    }
    return graph;
}

std::string AIConfig::GetSwitchIdName(std::int32_t id) const {
    const auto found = std::ranges::find(AISwitchTable, id, &AISwitchData::Id);
    return found == AISwitchTable.end() ? std::string() : found->Name;
}
