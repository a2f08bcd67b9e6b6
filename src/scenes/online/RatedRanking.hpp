#pragma once

#include "protocol/messages/online/RankingMessages.hpp"
#include "scenes/friends/OnlinePlayerBattleStatus.hpp"
#include "scenes/online/RankingScene.hpp"

/// A ranking of rated battles. Each player in it leads to his page, and back to the same place in the list.
class RatedRanking : public RankingScene {
public:
    FIELDS_OF(RankingScene)

protected:
    static bool IsOwn(const Zephyk::Api::UserRankingInfo& info);
    static void ShowUser(RankingRow& row, const Zephyk::Api::UserRankingInfo& info);
    /// That nobody is listed, or not yet, is no error.
    static bool IsError(std::int16_t status);

    void GoTo(const Zephyk::Api::UserRankingInfo& info, std::int32_t seasonId);
    /// The list was kept, and is there as it was.
    bool IsBack();

private:
    bool isKept = false; // while the player looks at one of the others
};
