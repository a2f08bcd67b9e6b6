#include "protocol/messages/account/LoginBonusMessages.hpp"

#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Rewards.hpp"

#include <algorithm>
#include <optional>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

enum class Acquired : std::int16_t { Not, Today, Earlier };

constexpr Acquired StateOf(int day, int reached, bool isNewDay) {
    if (day > reached)
        return Acquired::Not;
    return day == reached && isNewDay ? Acquired::Today : Acquired::Earlier;
}

/// The rows that count today, by the column of their begin.
std::vector<DesignRow> Running(std::string_view table, std::string_view begin, std::int64_t now) {
    std::vector<DesignRow> rows = DesignTable("LoginBonusGroup", table);
    std::erase_if(rows, [&](const DesignRow& row) { return now < row.Time(begin) || now > row.Time("end_date"); });
    return rows;
}

/// How a bonus that gives an item each day stands.
struct Calendar {
    Player& player;
    const bool isNewDay;

    RewardResult Grant(Acquired state, const Item& item) const {
        return state == Acquired::Today ? GiveAsPresent(player, item, Presents::Reason::Calendar)
                                        : RewardResult{.item = item};
    }

    /// Nothing once all its days are over.
    std::optional<LoginBonusProgress> Progress(const DesignRow& bonus, const std::string& id, int reached) const {
        const DesignRow items = FindDesign("LoginBonusGroup", "login_bonus_item_table", "login_bonus_item_table_id",
                                           bonus["login_bonus_item_table_id"]);
        for (const DesignRow& day : items.Table("table"))
            if (day["login_days"] == reached) {
                Grant(StateOf(reached, reached, isNewDay), ItemIn(day, "item1_category_id", "item1_id", "item1_count"));
                return LoginBonusProgress{std::int32_t(bonus[id]), std::int16_t(reached)};
            }
        return std::nullopt;
    }
};

/// The new player's days, and those of one who has come back.
void FillWeeks(const Logins& logins, const Calendar& calendar, CheckNewDayResponse& reply) {
    const std::vector<DesignRow> designs = DesignTable("LoginBonusGroup", "login_bonus_first_item_master");
    const std::vector<DesignRow> week = designs.empty() ? designs : designs.front().Table("table");
    if (logins.total <= std::int32_t(week.size()))
        for (const DesignRow& row : week) {
            const Acquired state = StateOf(int(row["item_day_id"]), logins.total, calendar.isNewDay);
            const Item item = ItemIn(row, "item_category", "item_id", "item_num");
            reply.firstLoginBonusItemList.push_back(
                {.loginBonusAcquiredKbn = std::int16_t(state), .loginBonusItem = calendar.Grant(state, item)});
        }
    const std::vector<DesignRow> returnWeek = DesignTable("LoginBonusGroup", "login_bonus_comeback_item");
    if (logins.sinceReturn == 0 || logins.sinceReturn > std::int32_t(returnWeek.size()))
        return;
    for (const DesignRow& row : returnWeek) {
        const auto day = std::int16_t(row["login_bonus_comeback_days"]);
        const Acquired state = StateOf(day, logins.sinceReturn, calendar.isNewDay);
        const Item item = ItemIn(row, "item1_item_category", "item1_id", "item1_item_num");
        reply.comebackLoginBonusItemList.push_back(
            {std::int16_t(state), {calendar.Grant(state, item)}, std::int32_t(row["login_bonus_comeback_id"]), day});
    }
}

/// The first check of a game day brings the bonuses, as presents.
CheckNewDayResponse CheckNewDay(Player& player, const CheckNewDayRequest&) {
    constexpr std::int32_t MONTH = 31;
    const std::vector<DesignRow> comebacks = DesignTable("LoginBonusGroup", "login_bonus_comeback_master");
    const std::int64_t today = GameDay(player.Now());
    Logins& logins = player.Get<Logins>();
    const std::int64_t away = today - std::exchange(logins.lastDay, today);
    const bool isNewDay = away != 0;
    if (isNewDay) {
        const bool isBack = logins.total > 0 && !comebacks.empty() && away > comebacks.front()["blank_date_count"];
        logins.sinceReturn = isBack ? 1 : logins.sinceReturn + (logins.sinceReturn > 0);
        if (isBack)
            logins.returnDay = today;
        logins.inARow = away == 1 ? logins.inARow + 1 : 1;
        logins.total++;
        for (const std::int32_t condition : {MissionCondition::FirstDay, MissionCondition::Days})
            Missions::Of(player).Count(condition, 1, -1);
    }

    const Calendar calendar{player, isNewDay};
    CheckNewDayResponse reply;
    reply.newDay = isNewDay;
    reply.totalLoginCount = logins.total;
    reply.continuousLoginCount = logins.inARow;
    reply.comebackEventCloseDatetime = logins.WelcomeEnd();
    FillWeeks(logins, calendar, reply);
    const auto reached = [isNewDay](std::map<std::int32_t, std::int32_t>& bonuses, std::int64_t id) {
        return bonuses[std::int32_t(id)] += isNewDay;
    };
    if (const auto months = Running("login_bonus_monthly_master", "begin_date", player.Now()); !months.empty()) {
        const std::string id = "login_bonus_monthly_id";
        const std::int32_t days = reached(logins.inMonths, months.back()[id]);
        reply.loginBonusMonthly = calendar
                                      .Progress(months.back(), id, (days - 1) % MONTH + 1) // it may go on for ever
                                      .value_or(LoginBonusProgress());
    }
    for (const DesignRow& event : Running("login_bonus_event_master", "start_date", player.Now())) {
        const std::string id = "login_bonus_event_id";
        const std::int64_t begin = event.Time("start_date");
        const auto known = logins.eventBegins.try_emplace(std::int32_t(event[id]), begin).first;
        if (std::exchange(known->second, begin) != begin)
            logins.inEvents[known->first] = 0;
        if (const auto progress = calendar.Progress(event, id, reached(logins.inEvents, event[id])))
            reply.loginBonusEventList.push_back(*progress);
    }
    return reply;
}

}

void AddLoginBonusReplies(Replies& replies) {
    replies.On(CheckNewDay);
}

}
