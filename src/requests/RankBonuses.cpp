#include "requests/RankBonuses.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"

namespace {

using Mirror::CharacterBonusData;
using Zephyk::Api::GetRankBonusResponse;

Routine Ask(std::int32_t (CharacterBonusData::*save)(const GetRankBonusResponse&)) {
    const auto count = std::make_shared<std::int32_t>(0);
    co_yield ClientRequest::GetRankBonus(Free([=](const GetRankBonusResponse& reply) {
        *count = (UserDataRoot::Instance()->userData->characterBonus.*save)(reply);
    }));
    if (*count > 0)
        co_yield MissionManager::Instance()->RequestCharacterBonus(*count);
}

}

Routine RankBonuses::Download() {
    return Ask(&CharacterBonusData::Initialize);
}

Routine RankBonuses::Refresh() {
    return Ask(&CharacterBonusData::Update);
}
