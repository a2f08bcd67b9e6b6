#include "engine/device/Machine.hpp"

#include "engine/device/Device.hpp"
#include "engine/records/Digest.hpp"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <locale>
#include <unistd.h>

namespace {

/// The currency of its owner's country, such as "CAD". Empty when the computer doesn't know.
std::string Currency() {
    constexpr std::size_t LETTERS = 3; // a separator follows
    try {
        return std::use_facet<std::moneypunct<char, true>>(std::locale("")).curr_symbol().substr(0, LETTERS);
    } catch (const std::runtime_error&) { // a locale that isn't installed
        return "";
    }
}

/// Always the same, though nobody learns the computer's own id from it. Empty when it has none.
std::string Id() {
    constexpr std::size_t DIGITS = 16;
    std::string id;
    std::ifstream("/etc/machine-id") >> id;
    return id.empty() ? "" : Sha1Text("game " + id).substr(0, DIGITS);
}

std::tm Local(std::time_t time) {
    std::tm local{};
    localtime_r(&time, &local);
    return local;
}

/// The clocks' change within the hour before.
TimeZone::Change ChangeBefore(std::time_t time, std::time_t offsetUntilThen) {
    constexpr std::time_t WEEK = 7 * 24 * 3600;
    constexpr int LAST = 5;
    const std::time_t byOldClock = time + offsetUntilThen, weekLater = byOldClock + WEEK;
    std::tm then{}, next{};
    gmtime_r(&byOldClock, &then);
    gmtime_r(&weekLater, &next);
    return {then.tm_mon + 1, next.tm_mon == then.tm_mon ? (then.tm_mday + 6) / 7 : LAST, then.tm_hour, then.tm_wday};
}

/// By this year's rules: what is changed meanwhile counts from the next start on.
TimeZone OwnersTimeZone() {
    constexpr std::time_t MINUTE = 60, HOUR = 60 * MINUTE;
    constexpr int HOURS = 365 * 24;
    const std::tm today = Local(std::time(nullptr));
    std::tm newYear{};
    newYear.tm_mday = 1;
    newYear.tm_year = today.tm_year;
    const std::time_t start = timegm(&newYear);
    std::tm before = Local(start);
    TimeZone zone;
    for (int hour = 1; hour <= HOURS; hour++) {
        const std::time_t time = start + hour * HOUR;
        const std::tm now = Local(time);
        if (now.tm_gmtoff != before.tm_gmtoff) {
            const bool begins = now.tm_gmtoff > before.tm_gmtoff;
            const std::tm& standard = begins ? before : now;
            zone.standardName = standard.tm_zone;
            zone.daylightName = (begins ? now : before).tm_zone;
            zone.offsetMinutes = int(standard.tm_gmtoff / MINUTE);
            (begins ? zone.daylightBegins : zone.daylightEnds) = ChangeBefore(time, before.tm_gmtoff);
        }
        before = now;
    }
    if (zone.daylightBegins.month == 0 || zone.daylightEnds.month == 0) // a clock that is changed once, if at all
        return {today.tm_zone, today.tm_zone, int(today.tm_gmtoff / MINUTE), {}, {}};
    return zone;
}

/// What programs can still get without others having to give way. Nothing when the system doesn't say.
std::optional<int> FreeMegabytes() {
    constexpr int KILOBYTES = 1024;
    std::ifstream facts("/proc/meminfo");
    int size = 0;
    for (std::string name, unit; facts >> name >> size; std::getline(facts, unit))
        if (name == "MemAvailable:")
            return size / KILOBYTES;
    return std::nullopt;
}

/// In place of all that were set before. The user's own service manager keeps them, also when the game is closed.
constexpr const char* SET_REMINDERS = R"(
    name=$1
    shift
    systemctl --user stop "$name-*.timer"
    while [ $# != 0 ]; do
        systemd-run --user --quiet --collect --unit="$name-$#" --on-calendar="$1" notify-send -- "$2" "$3" || exit
        shift 3
    done)";

/// As the service manager reads it.
std::string CalendarTime(std::int64_t milliseconds) {
    const std::time_t seconds = milliseconds / 1000;
    std::tm utc{};
    gmtime_r(&seconds, &utc);
    std::array<char, 32> text{};
    std::strftime(text.data(), text.size(), "%Y-%m-%d %H:%M:%S UTC", &utc);
    return text.data();
}

}

Machine::Machine(Device& device) : device(device) {
    constexpr int MEGABYTE = 1 << 20;
    device.culture = Culture();
    device.currency = Currency();
    device.id = Id();
    device.clock.timeZone = OwnersTimeZone();
    device.memoryMegabytes = int(sysconf(_SC_PHYS_PAGES) / (MEGABYTE / sysconf(_SC_PAGESIZE)));
    device.gyroscope.isThere = false;
    device.push.isThere = false;
}

std::string Machine::Culture() {
    std::string culture;
    for (const char* const name : {"LANG", "LC_MESSAGES", "LC_ALL"}) // the last one counts most
        if (const char* const value = std::getenv(name); value && *value)
            culture = value;
    culture.erase(std::min(culture.find_first_of(".@"), culture.size()));
    std::ranges::replace(culture, '_', '-');
    return culture;
}

void Machine::Serve() {
    constexpr std::chrono::seconds BETWEEN{1};
    if (const auto now = std::chrono::steady_clock::now(); now >= nextLook) {
        nextLook = now + BETWEEN;
        LookAround();
    }
    OpenPages();
    SetReminders();
}

/// Only changes count: developers can take the network away, too.
void Machine::LookAround() {
    constexpr int SCARCE = 300; // megabytes
    if (const bool has = hasNetwork(); std::exchange(hadNetwork, has) != has)
        device.isNetworkReachable = has;
    const bool hasMemory = FreeMegabytes().value_or(SCARCE) >= SCARCE;
    if (std::exchange(hadMemory, hasMemory) && !hasMemory)
        device.isMemoryLow = true;
}

void Machine::OpenPages() {
    if (const std::string address = std::exchange(device.browserAddress, {}); !address.empty())
        pages.emplace_back(address,
                           Program({"setsid", "xdg-open", address})); // Ctrl+C in the game's terminal spares it
    const auto ended = std::ranges::find_if(pages, [](Page& page) { return !page.browser.IsRunning(); });
    if (ended == pages.end())
        return;
    Page page = std::move(*ended);
    pages.erase(ended);
    if (page.browser.Result() != 0 && std::chrono::steady_clock::now() - page.start < timeToFail)
        device.onPageNotOpened(page.address);
}

void Machine::SetReminders() {
    const bool isBusy = scheduler && scheduler->Result() != 0; // or has failed, and would again
    if (isBusy || device.reminders == reminders)
        return;
    reminders = device.reminders;
    std::vector<std::string> words{"sh", "-c", SET_REMINDERS, "game",
                                   "game-" + Sha1Text(device.dataFolder.string()).substr(0, 8)};
    for (const Reminder& reminder : reminders)
        words.insert(words.end(), {CalendarTime(reminder.time), reminder.title, reminder.text});
    scheduler.emplace(std::move(words));
}
