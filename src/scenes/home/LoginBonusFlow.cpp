#include "scenes/home/LoginBonusFlow.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/LoginBonusGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/NumberedText.hpp"
#include "data/texts/PeriodText.hpp"
#include "scenes/home/LoginBonusBoard.hpp"
#include "shell/chrome/BackdropHold.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/GeneralFunction.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

/// Of these the server tells only how far the player has come. One that the tables don't know has no days.
LoginBonus FromTables(std::int32_t itemTableId, const LoginBonusProgress& progress) {
    LoginBonus bonus{.today = progress.loginDays - 1};
    if (const auto items = login_bonus_item_table::GetData(itemTableId))
        for (const login_bonus_item_table::Table& day : items->table)
            bonus.days.push_back({day.item1_category_id, day.item1_id, day.item1_count});
    return bonus;
}

/// Empty for a bonus that never ends, or when one of the dates can't be read: the player still gets his present.
std::string Period(const std::string& begin, const std::string& end) {
    try {
        const DateTime last = TimeFunction::GetUnixDateDateTime(end, true);
        return GeneralFunction::IsForEver(last)
                   ? ""
                   : PeriodText(TimeFunction::GetString(begin, true), TimeFunction::GetString(last));
    } catch (const std::exception&) {
        return "";
    }
}

LoginBonus EventBonus(const LoginBonusProgress& progress) {
    const auto event = login_bonus_event_master::GetData(progress.loginBonusId);
    if (!event)
        return {};
    LoginBonus bonus = FromTables(event->login_bonus_item_table_id, progress);
    bonus.picture = LoginBonusHolder::NameOf(progress.loginBonusId);
    bonus.title = NumberedText("LOG_{0:D4}", event->title_id);
    bonus.getTitle = NumberedText("LOG_{0:D4}", event->get_text_id);
    bonus.period = Period(event->start_date, event->end_date);
    bonus.today = std::min(bonus.today, int(bonus.days.size()) - 1); // the last day goes on
    return bonus;
}

LoginBonus MonthlyBonus(const LoginBonusProgress& progress) {
    const auto month = login_bonus_monthly_master::GetData(progress.loginBonusId);
    if (!month)
        return {};
    LoginBonus bonus = FromTables(month->login_bonus_item_table_id, progress);
    bonus.title = bonus.getTitle = Localized("LOG_0500");
    bonus.period = Period(month->begin_date, month->end_date);
    return bonus;
}

Routine Show(LoginBonus bonus, bool isMonth = false) {
    constexpr std::size_t PLACES = 8; // on the board for a week; the month's board scrolls
    if (bonus.days.empty())
        co_return;
    const char* const tag =
        isMonth || bonus.days.size() > PLACES ? LoginBonusBoard::DAILY_TAG : LoginBonusBoard::EVENT_TAG;
    co_yield LoginBonus::LoadPicture(bonus.picture);
    co_yield Question::In<LoginBonusBoard>([bonus](LoginBonusBoard& board) { board.Setting(bonus); }, tag);
}

// Routines of their own, so that the next one comes whatever the tables lack for this one.

Routine ShowEvent(LoginBonusProgress progress) {
    co_yield Show(EventBonus(progress));
}

Routine ShowMonth(LoginBonusProgress progress) {
    co_yield Show(MonthlyBonus(progress), true);
}

}

void LoginBonusFlow::DoneStart() {
    StartCoroutine(ShowBonusesProc());
    SceneBase::DoneStart();
}

Routine LoginBonusFlow::ShowBonusesProc() {
    const BackdropHold backdrop;
    const CheckNewDayResponse news = Player().login.GetCheckNewDayResponse();
    co_yield Show(LoginBonus::Of(news.comebackLoginBonusItemList));
    co_yield Show(LoginBonus::Of(news.firstLoginBonusItemList));
    for (const LoginBonusProgress& event : news.loginBonusEventList)
        co_yield ShowEvent(event);
    co_yield ShowMonth(news.loginBonusMonthly);
    AssetHolderRoot::Instance()->loginBounsHolder->DisposeAll(true);
    while (!SceneRoot::Instance()->ChangeNewDayScene(false)) // a dialog may open just now
        co_yield NextFrame;
}
