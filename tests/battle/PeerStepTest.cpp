// The steps on the way into a battle, taken by two clients over a bad link. Each runs in a process of its own.

#include "battle/peer/LoadSyncManager.hpp"
#include "battle/peer/MatchingManager.hpp"
#include "battle/peer/PeerTeam.hpp"
#include "battle/peer/Sync6_3Manager.hpp"
#include "engine/core/Objects.hpp"
#include "engine/format/Format.hpp"
#include "support/client/BattleRun.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/LossyLink.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

/// Those who fight, then three in the back.
TeamInfo MakeTeam(int number, std::size_t fighters) {
    const MasterRows<character_spec_master_novir> specs = character_spec_master_novir::data();
    TeamInfo team{.userName = "Player " + std::to_string(number)};
    for (std::size_t i = 0; i < fighters + 3; i++)
        (i < fighters ? team.battleCharacters : team.backupCharacters)
            .emplace_back(specs[i * 2 + std::size_t(number)].character_id, -1,
                          CharacterMasterProxy::Growth{.level = 40, .supportSkill = CosmoType::B}, true);
    return team;
}

/// One of the two, who takes his time between the steps.
class Walker {
public:
    Walker(int socket, int number) : number(number), socket(socket), random(unsigned(number)) {
        AddDataBase(engine);
        link = &engine.AddObject("link").Add<LossyLink>();
    }

    /// What both agreed on. Each scene but the last goes as soon as it is over.
    std::string Walk(unsigned seed) {
        link->Open(socket, seed * 2 + unsigned(number), false);
        frame = 0;
        GameObject& lobby = engine.AddObject("lobby");
        Meet(lobby, Sync6_3Manager::Ready);
        Leave(lobby);

        GameObject& select = engine.AddObject("select");
        auto& matching = select.Add<MatchingManager>();
        matching.Initialize(MatchingManager::Matching, {.playerTeam = MakeTeam(number, 3)}, 5 + number);
        Wait([&] { return matching.IsOver(); });
        const std::int32_t stage = matching.GetResultStageId();
        Meet(select, Sync6_3Manager::CharaSelect);
        matching.Initialize(MatchingManager::Ready, {.playerTeam = MakeTeam(number, 2)}, 5 + number);
        Wait([&] { return matching.IsOver(); });
        std::string agreed = Format("{0} {1} {2}", {stage, matching.GetRandomSeed(100 + number, 101 - number),
                                                    int(matching.enemyTeamInfo.battleCharacters.size())});
        Leave(select);

        GameObject& loading = engine.AddObject("loading");
        auto& load = loading.Add<LoadSyncManager>();
        load.Initialize();
        load.SetReady();
        Pause();
        load.UpdateMyProgress(1);
        Wait([&] { return load.EnemyProgress() >= 1 && load.IsSyncEnd(); });
        Meet(loading, Sync6_3Manager::Loading);
        begin = frame;
        while (frame < begin + 60) // as the screen does before it goes
            Step();
        Leave(loading);
        return agreed;
    }

    /// The battle, whose clients wait for each other.
    void Fight() {
        const int longest = frame + 300;
        do {
            if (frame % 30 == 0)
                link->SendToPeer({{PeerMessageHeader::TargetClass::BattleManager, 0}, ""});
            engine.Run(1);
            frame++;
        } while (link->Exchange(frame > longest));
    }

    std::string Compare(const std::string& own) const { return link->Compare(own); }
    int Begin() const { return begin; }
    bool IsStuck() const { return isStuck; }

private:
    void Wait(const std::function<bool()>& isOver) {
        constexpr int LONGEST = 60 * 60;
        for (int i = 0; !isOver() && !isStuck; i++) {
            isStuck = i == LONGEST;
            Step();
        }
    }
    void Pause() {
        for (unsigned i = random() % 90; i > 0; i--)
            Step();
    }
    void Step() {
        engine.Run(1);
        link->Exchange(false);
        frame++;
    }
    void Meet(GameObject& scene, Sync6_3Manager::SyncMode mode) {
        auto& sync = scene.Add<Sync6_3Manager>();
        sync.Initialize(mode);
        Pause();
        sync.SetReady();
        Wait([&] { return sync.IsSyncEnd(); });
    }
    void Leave(GameObject& scene) { engine.GetApplication().GetObjects().Destroy(scene); }

    TestEngine engine{BattleTypes(), Content(CONTENT_FOLDER)};
    Ref<LossyLink> link;
    const int number, socket;
    std::minstd_rand random;
    int frame = 0, begin = 0;
    bool isStuck = false;
};

TEST(PeerStepTest, BothClientsGetIntoTheBattleWhateverIsLost) {
    std::array<int, 2> sockets{};
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_SEQPACKET, 0, sockets.data()), 0);
    const pid_t child = fork();
    const int number = child == 0;
    close(sockets[std::size_t(!number)]);
    {
        Walker walker(sockets[std::size_t(number)], number);
        for (unsigned seed = 0; seed < 300 && !walker.IsStuck(); seed++) {
            const std::string agreed = walker.Walk(seed);
            const int begin = walker.Begin();
            walker.Fight();
            const std::string other = walker.Compare(agreed + " at " + std::to_string(begin));
            if (child == 0)
                continue;
            EXPECT_FALSE(walker.IsStuck()) << seed;
            EXPECT_EQ(other.substr(0, other.find(" at ")), agreed) << seed;
            EXPECT_LE(std::abs(std::atoi(other.substr(other.find(" at ") + 4).c_str()) - begin), 60)
                << "both begin within a second, battle " << seed;
        }
    }
    if (child == 0)
        _exit(0);
    waitpid(child, nullptr, 0);
}

/// The other client says whatever the test wants.
class ForgedLink : public PeerNetworkManager {
public:
    FIELDS()

    bool IsConnected() const override { return isUp; }
    void SendToPeer(const PeerMessage& message) override { last = message; }
    void EndMatching() override { isUp = false; }
    void ForceDisconnect(ErrorType newError, bool, int) override {
        error = newError;
        EndMatching();
    }
    void Hear(const PeerMessage& message) { OnReceivedMessage(message); }

    PeerMessage last{};
    ErrorType error = ErrorType::None;
    bool isUp = true;
};

TEST(PeerStepTest, OnlyASideWithWhichNobodyCanFightIsRefused) {
    using Change = void (*)(MatchingSyncMessage&);
    struct Case {
        const char* name;
        Change change;
        bool isRight;
    };
    const std::array<Case, 5> cases{
        {{"the one that he has shown", [](MatchingSyncMessage&) {}, true},
         {"who has grown", [](MatchingSyncMessage& told) { told.teamInfo.battleCharacters[0].level++; }, true},
         {"somebody else", [](MatchingSyncMessage& told) { told.teamInfo = PeerTeam::ToMessage(MakeTeam(1, 3)); },
          true},
         {"nowhere", [](MatchingSyncMessage& told) { told.stageId = 4711; }, false},
         {"nobody", [](MatchingSyncMessage& told) { told.teamInfo = {}; }, false}}};
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        TestEngine engine(BattleTypes(), Content(CONTENT_FOLDER));
        AddDataBase(engine);
        auto& link = engine.AddObject("link").Add<ForgedLink>();
        auto& matching = engine.AddObject("select").Add<MatchingManager>();
        const auto tell = [&](MatchingManager::SyncMode mode, Change change) {
            matching.Initialize(mode, {.playerTeam = MakeTeam(0, 3)}, 5);
            auto told = PeerWire::Read<MatchingSyncMessage>(link.last.body);
            ASSERT_TRUE(told);
            change(*told);
            link.Hear({link.last.header, PeerWire::Write(*told)});
        };
        tell(MatchingManager::Matching, [](MatchingSyncMessage&) {});
        ASSERT_TRUE(matching.IsMatching());
        EXPECT_FALSE(PeerWire::Read<MatchingSyncMessage>(link.last.body)->isResponse)
            << "he may go on by the answer alone, and doesn't know this side yet";
        tell(MatchingManager::Ready, one.change);
        EXPECT_EQ(matching.IsMatching(), one.isRight);
        EXPECT_EQ(link.error, one.isRight ? PeerNetworkManager::ErrorType::None
                                          : PeerNetworkManager::ErrorType::MatchingManagerError);
    }
}

}
