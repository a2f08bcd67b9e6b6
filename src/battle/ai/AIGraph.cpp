#include "battle/ai/AIGraph.hpp"

#include <algorithm>
#include <map>

AISaveData AISaveDataDevelop::ToRuntime(bool removeDisableNode) const {
    std::map<std::string, std::int32_t> ids;
    for (std::size_t i = 0; i < NodeList.size(); i++)
        if (!NodeList[i].Name.empty())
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
    const auto first = ids.find(FirstNodeName);
    graph.firstNodeIndex = first == ids.end() ? _FirstNodeIndex : first->second;
    if (const auto enabled = std::size_t(std::max(EnableNodeCount, 0));
        removeDisableNode && graph.NodeList.size() > enabled)
        graph.NodeList.resize(enabled);
    return graph;
}

std::string AIConfig::GetSwitchIdName(std::int32_t id) const {
    const auto found = std::ranges::find(AISwitchTable, id, &AISwitchData::Id);
    return found == AISwitchTable.end() ? std::string() : found->Name;
}
