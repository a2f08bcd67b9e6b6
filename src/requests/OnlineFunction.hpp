#pragma once

#include "data/master/RatingGroup.hpp"
#include "data/player/Online.hpp"
#include "engine/core/Callback.hpp"
#include "requests/Command.hpp"

#include <array>
#include <map>
#include <optional>

class CharacterMasterProxy;
class ItemIcon;
struct BattleSetting;

/// What the screens of battles between players share, and a few others ask.
struct OnlineFunction {
    /// A season has begun that the player hasn't been told of.
    static bool IsShowHomeAttention();

    // Ranks and seasons
    /// Asks the server, unless the season that the player's mirror knows still runs.
    static Routine UpdateSeason();
    /// The points that the next rank takes; -1 at the highest.
    static std::int32_t GetNextRp(std::int32_t rank, std::int64_t rp);
    /// The next rank behind promotion games.
    static std::shared_ptr<const rating_battle_rank> GetNextPromotionRankData(std::int32_t rank);
    static std::string GetRankName(std::int32_t rank);
    /// What a battle has brought or cost: "+30 RP".
    static std::string GetRpChange(std::int32_t points);
    static std::string GetSeasonName(const std::string& seasonNameId, std::int32_t seasonTimesId);
    // Empty for an unknown season, such as one that is newer than the tables
    static std::string GetSeasonName(std::int32_t seasonId);
    static std::string GetSeasonTerm(std::int32_t seasonId);
    static std::string GetSeasonTermYMD(std::int32_t seasonId);
    static std::string GetSeasonTerm(std::int64_t beginDate, std::int64_t endDate);

    /// How many cosmos of each kind the characters bring. Some may be absent.
    static std::array<std::int32_t, 3> GetCosmos(const std::vector<std::optional<CharacterMasterProxy>>& characters);
    static std::string GetStageName(std::int32_t stageId);
    static std::string GetAlertCategory(std::int32_t alertCategoryId);
    /// How long ago that was. The Unix time is in milliseconds.
    static std::string GetLoginInfo(std::int64_t lastAccess);

    // What the exchange takes, by the group of offers
    static void SetTradeItemIcon(ItemIcon& icon, std::int32_t tradingGroupId, std::int32_t itemType);
    static std::string GetTradeItemName(std::int32_t tradingGroupId, std::int32_t itemType);
    static std::string GetTradeGetItemName(std::int32_t itemType, std::int32_t itemId);
    static std::int64_t GetTradeItemNum(std::int32_t tradingGroupId, std::int32_t itemType);
    /// How long the offers of today stay.
    static std::string GetTradeLimit();

    /// Nobody is in the party that the player has chosen, so he can't fight with it.
    static bool IsPartyEmpty();
    /// Against a player, whose side comes later. Both devices agree on who has the initiative.
    static BattleSetting GetBattleSettingPvP(Zephyk::Api::OnlineBattleType type, Mirror::FriendBattleType role,
                                             std::int32_t playerPartyId, std::int64_t enemyUserId);
    /// Against the computer, which plays in the place of a player.
    static BattleSetting GetBattleSettingGhost();

    // What the server remembers for the player, by keys of the client's own. The callbacks run only on success.
    static void SetValueServer(const std::string& key, const std::string& value, Callback stored);
    /// A key without a value has an empty text.
    static ICommand GetValuesServer(const std::vector<std::string>& keys,
                                    CallbackOf<const std::map<std::string, std::string>&> received);
};
