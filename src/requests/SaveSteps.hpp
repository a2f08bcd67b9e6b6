#pragma once

#include "protocol/runtime/AnyMessage.hpp"

#include <functional>
#include <map>
#include <typeindex>
#include <vector>

class UserData;

namespace Zephyk::Api {
struct RewardResult;
}

/// What replies change in the player's data. Each family of commands adds its steps in a file of its own:
///
///     steps.On([](UserData& player, const UnlockBoostBoardResponse& reply) {
///         player.item.UpdateZeny(reply.currentZeny);
///     });
///
/// A step runs once for each successful request, before the caller hears of it. One that needs the request takes it
/// before the reply. Commands without a step change nothing.
class SaveSteps {
public:
    using AnyMessage = Quillet::Runtime::AnyMessage;

    /// Those of all families.
    static const SaveSteps& All();

    template <class Step>
    void On(Step step) {
        Set(std::function(std::move(step)));
    }

    void Run(UserData& player, const AnyMessage& request, const AnyMessage& reply) const;

private:
    using AnyStep = std::function<void(UserData& player, const AnyMessage& request, const AnyMessage& reply)>;

    template <class Reply>
    void Set(std::function<void(UserData&, const Reply&)> step) {
        steps[typeid(Reply)] = [step = std::move(step)](UserData& player, const AnyMessage&, const AnyMessage& reply) {
            step(player, *reply.As<Reply>());
        };
    }

    template <class Request, class Reply>
    void Set(std::function<void(UserData&, const Request&, const Reply&)> step) {
        steps[typeid(Reply)] = [step = std::move(step)](UserData& player, const AnyMessage& request,
                                                        const AnyMessage& reply) {
            step(player, *request.As<Request>(), *reply.As<Reply>());
        };
    }

    std::map<std::type_index, AnyStep> steps;
};

// One function for each family.
void AddAccountSteps(SaveSteps& steps);
void AddCharacterSteps(SaveSteps& steps);
void AddEquipmentSteps(SaveSteps& steps);
void AddGashaSteps(SaveSteps& steps);
void AddMatchSteps(SaveSteps& steps);
void AddMissionSteps(SaveSteps& steps);
void AddPartySteps(SaveSteps& steps);
void AddPossessionSteps(SaveSteps& steps);
void AddProfileSteps(SaveSteps& steps);
void AddRankingEventSteps(SaveSteps& steps);
void AddRatingSteps(SaveSteps& steps);
void AddShopSteps(SaveSteps& steps);
void AddStorySteps(SaveSteps& steps);

// What several steps do

/// What the reply told may complete missions: they are looked at before the next screen.
void CheckMissions();
/// Books what came from the source, one of ItemParameter's, and forgets what it brought before.
void NoteGains(const char* source, const std::vector<Zephyk::Api::RewardResult>& rewards);
/// What the player has of an item now. Nothing when the client doesn't know its kind.
void SetCount(std::int32_t itemType, std::int32_t itemId, std::int64_t count);
