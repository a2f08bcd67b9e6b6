#include "requests/SaveSteps.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "requests/MissionManager.hpp"
#include "shell/chrome/GeneralRoot.hpp"

const SaveSteps& SaveSteps::All() {
    static const SaveSteps all = [] {
        SaveSteps steps;
        for (const auto add : {AddAccountSteps, AddCharacterSteps, AddEquipmentSteps, AddGashaSteps, AddMatchSteps,
                               AddMissionSteps, AddPartySteps, AddPossessionSteps, AddProfileSteps,
                               AddRankingEventSteps, AddRatingSteps, AddShopSteps, AddStorySteps})
            add(steps);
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

void NoteGains(const char* source, const std::vector<Zephyk::Api::RewardResult>& rewards) {
    ItemParameter& items = *UserDataRoot::Instance()->itemParameter;
    items.ResetItemInsList(source);
    for (const Zephyk::Api::RewardResult& reward : rewards)
        items.UpdateItemInsList(source, reward);
}

void SetCount(std::int32_t itemType, std::int32_t itemId, std::int64_t count) {
    Guard("item", [&] { ItemParameter::UpdateItem(itemType, itemId, count); });
}
