#pragma once

#include "data/master/GashaGroup.hpp"
#include "data/player/UserUnit.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"

struct BattleSetting;

/// The rules of draws, for all screens that offer one.
struct GashaFunction {
    using BoostInfo = Mirror::UserUnit::UnitInfo::BoostInfo;
    /// What the server says who doesn't offer the draw any more. By then the player knows it: the screen only has to
    /// learn what is offered now.
    using Refused = CallbackOf<const Zephyk::Api::ExecuteGashaResponse&>;

    /// From the tap on the price to the film that shows who comes. The screen that the player taps runs it
    /// (`SceneBase::Act`).
    static Routine GoGasha(gasha_series series, gasha_pack pack, Zephyk::Api::GashaInfo info, Refused refused);
    /// The same without a question.
    static Routine ExecuteGasha(std::int32_t seriesId, std::int32_t packId, Refused refused);
    /// Shows what comes with each draw, by the pack's `reward_pack_id`.
    static void GoOmake(std::int32_t rewardPackId);

    /// The player has what a draw of this series costs, and can use it for nothing else.
    static bool HasTicketFor(const gasha_series& series);
    /// Some of its draws come from a better table.
    static bool IsFixedLottery(const gasha_pack& pack) { return TablesOf(pack).size() > 1; }
    /// How many characters one draw brings.
    static std::int32_t GetLotteryNum(const gasha_pack& pack);
    static std::vector<gasha_table> TablesOf(const gasha_pack& pack);
    static std::string GetGashaSeriesName(const gasha_series& series);
    static std::string GetFlavor(const gasha_pack& pack);

    /// A kite that nobody has worked on.
    static std::vector<BoostInfo> GetPreviewBoostInfos();
    /// The battle in which a character shows one of its skills, a `BattleSetting::ModeParamPreview`.
    static BattleSetting GetBattleSetting(std::int32_t characterId, std::int32_t modeParam);
};
