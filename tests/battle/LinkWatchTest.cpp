// Who has left when two players lose each other. All rules are rows of one table.

#include "battle/peer/LinkWatch.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <deque>

namespace {

/// What happens, with a letter for each second. The last one holds on.
struct Case {
    const char* what;
    std::string other; // * he is heard, . he isn't
    std::string
        server; // * it answers, s takes two seconds for each answer, x closes and refuses connections, . is silent
    std::string device; // * it plays, r has no network, - stands still, p puts the app aside
    const char* answer; // who has left, and the second in which that shows
};

char At(const std::string& lane, double time) {
    return lane[std::min(std::size_t(time), lane.size() - 1)];
}

/// Both other sides, as they are heard on this device.
class Table {
public:
    explicit Table(const Case& row) : row(row) {}

    std::string Play() {
        constexpr double LONGEST = 60;
        for (double away = 0; time < LONGEST; time = ++frames * FRAME) {
            HearOther();
            const char device = At(row.device, time);
            if (device == '-' || device == 'p') {
                away += FRAME;
                wasPutAside = device == 'p';
            } else if (away > 0 && !watch.Return(std::exchange(away, 0), wasPutAside)) {
                return Tell("this one");
            } else if (!watch.KeepsRoute(FRAME, device != 'r')) {
                return Tell("this one");
            } else if (PlayFrame()) {
                return Tell(watch.WhoLeft() == LinkWatch::Leaver::This ? "this one" : "the other one");
            }
        }
        return "nobody";
    }

private:
    static constexpr double FRAME = 0.1; // seconds

    std::string Tell(const std::string& who) const { return who + ", " + std::to_string(int(std::ceil(time))); }

    /// What comes while the device stands still is heard afterwards.
    void HearOther() { hasSpoken |= At(row.other, time) == '*'; }

    /// True once it is known who has left.
    bool PlayFrame() {
        HearServer();
        if (isLost)
            return watch.Judge(FRAME, isConnected);
        if (std::exchange(hasSpoken, false))
            watch.HearOther();
        const LinkWatch::Answer answer = watch.Pass(FRAME);
        if (answer == LinkWatch::Answer::GoOn)
            return false;
        watch.Speak();
        if (answer != LinkWatch::Answer::Speak && At(row.other, time) == '*')
            watch.HearEcho(watch.EchoKey());
        isLost = answer == LinkWatch::Answer::Lost;
        if (isLost)
            watch.GiveUp();
        if (isConnected && (isLost || answer == LinkWatch::Answer::AskServerToo))
            questions.push_back(time);
        return false;
    }

    /// This device logs in again wherever it can. What the server says meanwhile comes once it is heard again.
    void HearServer() {
        constexpr double INTERVAL = 2; // of logins, and between a slow server's answers
        const char server = At(row.server, time);
        if (server == 'x')
            questions.clear();
        if (server == 'x' ? isConnected || time > lastSign + INTERVAL : server != '.' && !isConnected)
            HearSign();
        isConnected = server == '.' ? isConnected : server != 'x';
        while (!questions.empty() && server != '.' &&
               (server == '*' || time > std::max(questions.front(), lastSign) + INTERVAL)) {
            questions.pop_front();
            HearSign();
        }
    }
    void HearSign() {
        lastSign = time;
        watch.HearServer();
    }

    const Case& row;
    LinkWatch watch;
    int frames = 0;
    double time = 0;
    bool wasPutAside = false, hasSpoken = false, isLost = false;
    bool isConnected = true;
    std::deque<double> questions; // to the server, without an answer yet
    double lastSign = 0;          // of the server
};

TEST(LinkWatchTest, TellsWhoHasLeft) {
    const std::vector<Case> cases{
        // clang-format off
        // what happens                       the other one  the server       this device     who has left
        {"he vanishes",                       "**.",         "*",             "*",            "the other one, 10"},
        {"he is gone for a moment",           "**......*",   "*",             "*",            "nobody"},
        {"the server is slow",                "**.",         "s",             "*",            "the other one, 12"},
        {"it was silent, and is slow",        "**.",         "*..........s",  "*",            "the other one, 14"},
        {"no network for a moment",           "**......*",   "**......*",     "*",            "nobody"},
        {"until he has lost patience",        "**.",         "**..........*", "*",            "this one, 12"},
        {"none any more",                     "**.",         "**.",           "*",            "this one, 25"},
        {"which the device knows",            "**......*",   "**......*",     "**rrrrrr*",    "nobody"},
        {"for longer than he waits",          "**.",         "**........*",   "**rrrrrrrr*",  "this one, 10"},
        {"the server restarts",               "**.",         "*xxxxx*",       "*",            "the other one, 10"},
        {"it is away",                        "**.",         "****x",         "*",            "the other one, 11"},
        {"no network while it is away",       "**.",         "*x.........x",  "*",            "this one, 10"},

        {"put aside for a moment",            "*",           "*",             "**ppppppp*",   "nobody"},
        {"for too long",                      "*",           "*",             "**ppppppppp*", "this one, 11"},
        {"too often",                         "*",           "*",             "*ppp*ppp*ppp*ppp*ppp*ppp*ppp*", "this one, 28"},
        {"asleep",                            "*",           "*",             "**---------*", "this one, 11"},
        {"at a standstill",                   "*",           "*",             "**-------*",   "nobody"},
        {"he vanishes meanwhile",             "**.",         "*",             "**-----*",     "the other one, 15"},
        {"and for nearly as long as he waits", "**.",         "*",             "**-------*",   "the other one, 17"},
        {"without a network until then",      "**.",         "**........*",   "**-------*",   "this one, 17"},
        {"he hasn't, and vanishes later",     "**********.", "*",             "**-------*",   "the other one, 18"},
        {"he vanished before",                "*.",          "*",             "****--*",      "the other one, 11"},
        // clang-format on
    };
    for (const Case& row : cases)
        EXPECT_EQ(Table(row).Play(), row.answer) << row.what;
}

}
