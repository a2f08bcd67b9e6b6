#include "engine/device/Machine.hpp"

#include "engine/device/Device.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>
#include <fstream>
#include <set>

namespace {

/// A desktop whose programs note how they were called.
class MachineTest : public testing::Test {
protected:
    MachineTest() { setenv("PATH", (folder.Path().string() + ":" + path).c_str(), 1); }
    ~MachineTest() override { setenv("PATH", path.c_str(), 1); }

    void Install(const std::string& program, int result) {
        const std::filesystem::path file = folder.Path() / program;
        std::ofstream(file) << "#!/bin/sh\necho " << program << " \"$@\" >>" << Calls() << "\nexit " << result << '\n';
        std::filesystem::permissions(file, std::filesystem::perms::owner_all);
    }
    std::string Calls() const { return folder.Path() / "calls"; }
    bool Serves(const std::function<bool()>& isDone, std::chrono::seconds patience = std::chrono::seconds(20)) {
        const auto end = std::chrono::steady_clock::now() + patience;
        for (; !isDone() && std::chrono::steady_clock::now() < end; std::this_thread::yield())
            machine.Serve();
        return isDone();
    }
    bool IsCalled(const std::string& words) {
        return Serves([&] {
            std::ifstream calls(Calls());
            return std::string(std::istreambuf_iterator(calls), {}).find(words) != std::string::npos;
        });
    }

    const std::string path = std::getenv("PATH");
    const TemporaryFolder folder;
    Device device;
    Machine machine{device};
};

TEST_F(MachineTest, TheBrowserOpensThePageOrThePlayerIsTold) {
    std::set<std::string> lost;
    device.onPageNotOpened.Add(Free([&lost](const std::string& address) { lost.insert(address); }));
    Install("xdg-open", 0);
    device.browserAddress = "https://game.test/terms?a=1&b=2";
    EXPECT_TRUE(IsCalled("xdg-open https://game.test/terms?a=1&b=2\n"));
    Install("xdg-open", 3);
    const std::set<std::string> others{"https://game.test/privacy", "https://game.test/support"};
    for (const std::string& address : others) {
        device.browserAddress = address;
        machine.Serve();
    }
    EXPECT_TRUE(Serves([&] { return lost == others; }));
}

TEST_F(MachineTest, ABrowserThatRunsUntilItIsClosedHasShownThePage) {
    std::string lost;
    device.onPageNotOpened.Add(Free([&lost](const std::string& address) { lost = address; }));
    machine.timeToFail = std::chrono::seconds(0);
    Install("xdg-open", 3);
    device.browserAddress = "https://game.test/terms";
    EXPECT_TRUE(IsCalled("xdg-open https://game.test/terms\n"));
    EXPECT_FALSE(Serves([&lost] { return !lost.empty(); }, std::chrono::seconds(1)));
}

TEST_F(MachineTest, TheDesktopRemindsThePlayerInPlaceOfWhatWasSetBefore) {
    Install("systemctl", 0);
    Install("systemd-run", 0);
    device.reminders = {{1'800'000'000'000, "Full", "Your stamina's back; $HOME"}};
    EXPECT_TRUE(IsCalled("--on-calendar=2027-01-15 08:00:00 UTC notify-send -- Full Your stamina's back; $HOME\n"));
    std::filesystem::remove(Calls());
    device.reminders.clear();
    EXPECT_TRUE(IsCalled("systemctl --user stop game-"));
}

TEST_F(MachineTest, EachDateHasTheTimeThatTheOwnersClockShowsThen) {
    const DateTime epoch = DateTime::Of(1970, 1, 1, 0, 0, 0, DateTimeKind::Utc);
    for (const char* const rules :
         {"CET-1CEST,M3.5.0,M10.5.0/3", "EST5EDT,M3.2.0,M11.1.0", "AEST-10AEDT,M10.1.0,M4.1.0/3",
          "EET-2EEST,M4.5.5/0,M10.5.5/0", "IST-1GMT0,M10.5.0,M3.5.0/1", "JST-9"}) {
        setenv("TZ", rules, 1);
        tzset();
        Device owned;
        const Machine there(owned);
        std::time_t time = std::time(nullptr);
        for (int hour = 0; hour < 365 * 24; hour++, time += 3600) {
            std::tm expected{};
            localtime_r(&time, &expected);
            const DateTime utc = epoch + TimeSpan{time * TimeSpan::SECOND};
            const DateTime::Parts shown = owned.clock.timeZone.ToLocal(utc).GetParts();
            ASSERT_EQ(std::tuple(shown.day, shown.hour, owned.clock.timeZone.NameAt(utc)),
                      std::tuple(expected.tm_mday, expected.tm_hour, expected.tm_zone))
                << rules << " " << expected.tm_mon + 1;
        }
    }
    unsetenv("TZ");
    tzset();
}

TEST_F(MachineTest, ALostNetworkIsNoticedAndDevelopersCanTakeItAwayToo) {
    device.isNetworkReachable = false;
    machine.Serve();
    EXPECT_FALSE(device.isNetworkReachable) << "nothing has changed";
    machine.hasNetwork = [] { return false; };
    device.isNetworkReachable = true;
    EXPECT_TRUE(Serves([this] { return !device.isNetworkReachable; }));
}

}
