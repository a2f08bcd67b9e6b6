#include "requests/SaveSteps.hpp"

#include "shell/chrome/GeneralRoot.hpp"

const SaveSteps& SaveSteps::All() {
    static const SaveSteps all = [] {
        SaveSteps steps;
        AddCharacterSteps(steps);
        AddEquipmentSteps(steps);
        AddPartySteps(steps);
        AddPossessionSteps(steps);
        return steps;
    }();
    return all;
}

void SaveSteps::Run(UserData& player, const AnyMessage& request, const AnyMessage& reply) const {
    if (const auto step = steps.find(reply.Type()); step != steps.end())
        step->second(player, request, reply);
}

void CheckMissions() {
    GeneralRoot::Instance()->GetMissionManager()->isMissionCompleteCheckDirty = true;
}
