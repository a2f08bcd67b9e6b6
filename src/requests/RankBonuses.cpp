#include "requests/RankBonuses.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"

namespace {

using Mirror::CharacterBonusData;
using Zephyk::Api::GetRankBonusResponse;

Routine Ask(std::int32_t (CharacterBonusData::*save)(const GetRankBonusResponse&)) {
    AnswerOf<GetRankBonusResponse> reply;
    co_yield ClientRequest::GetRankBonus(reply.Hand());
    const std::int32_t count = reply ? (Player().characterBonus.*save)(*reply) : 0;
    if (count > 0)
        co_yield MissionManager::Instance()->RequestCharacterBonus(count);
}

}

Routine RankBonuses::Download() {
    return Ask(&CharacterBonusData::Initialize);
}

Routine RankBonuses::Refresh() {
    return Ask(&CharacterBonusData::Update);
}
