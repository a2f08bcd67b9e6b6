// Two clients find each other through the stand-in servers, talk for five seconds, and lose each other:
// `link-benchmark direct|relay battle|leave|relay|sleep [seconds]`. They run in processes of their own. What ends the
// link is a whole battle, that the second player's process ends, that the relay does, or that it sleeps for a while.

#include "battle/BattleManager.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/peer/OnlineLink.hpp"
#include "battle/peer/PeerTeam.hpp"
#include "battle/peer/PeerWire.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/Template.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/StandInServers.hpp"
#include "standin/server/Relay.hpp"
#include "support/client/OnlineClient.hpp"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <csignal>
#include <cstdio>
#include <thread>

namespace {

using Time = std::chrono::steady_clock;

double Since(Time::time_point start) {
    return std::chrono::duration<double>(Time::now() - start).count();
}

class Client : public OnlineClient {
public:
    Client(int number, std::uint16_t port, bool isDirect) : OnlineClient(number, port), number(number) {
        link->ways.direct = isDirect;
        link->AddReceiver(Bound(link.Get(), [this](const PeerMessage& message) { Hear(message); }));
    }

    void Meet() {
        const ICommand hello = ClientRequest::Instance()->Hello();
        Run(10, [&] { return !hello->KeepWaiting(); });
        const auto start = Time::now();
        const RoutineHandle matching =
            link->StartCoroutine(link->RequestMatching(OnlineLink::MatchingType::Casual, {}));
        for (auto status = link->P2PConnection(); matching->KeepWaiting();) {
            Run(30, [&] { return !matching->KeepWaiting() || link->P2PConnection() != status; });
            status = link->P2PConnection();
            std::printf("client %d: %4.0f ms status %d\n", number, Since(start) * 1000, int(status));
        }
        std::printf("client %d: %s, kind %d\n", number, link->IsConnected() ? "connected" : "alone",
                    link->connectedType);
    }

    void Talk() {
        for (int i = 0; i < 300; i++) {
            sent.push_back(Time::now());
            link->SendToPeer({{PeerMessageHeader::TargetClass::BattleManager, 0},
                              PeerWire::Write(FlowSyncMessage{.flow = 1, .turn = i})});
            Run(0.001);
        }
        Run(0.5);
        std::ranges::sort(times);
        if (!times.empty())
            std::printf("client %d: %zu of %zu answers, half within %.1f ms, 99%% within %.1f ms\n", number,
                        times.size(), sent.size(), times[times.size() / 2], times[times.size() * 99 / 100]);
    }

    void WaitForEnd() {
        const auto start = Time::now();
        bool isLost = false;
        link->SetOnP2PDisconnected(Free([&](PeerNetworkManager::ErrorType error, bool isLocalCause, int) {
            isLost = true;
            std::printf("client %d: lost after %.1f s, error %d, %s cause\n", number, Since(start), int(error),
                        isLocalCause ? "local" : "remote");
        }));
        bool isWarned = false;
        Run(40, [&] {
            if (link->connectionWarning != isWarned)
                std::printf("client %d: warning %d after %.1f s\n", number, int(isWarned = !isWarned), Since(start));
            return isLost;
        });
        if (!isLost)
            std::printf("client %d: still %s\n", number, link->IsConnected() ? "connected" : "alone");
    }

    void Fight() {
        const MasterRows<character_spec_master_novir> specs = character_spec_master_novir::data();
        TeamInfo own{.userName = "Player " + std::to_string(number),
                     .randomSeed = number * 1000,
                     .aiDataAssetName = "ai_story",
                     .aiDataMarrowfallMax = 1000};
        for (std::size_t i = 0; i < 6; i++)
            (i < 3 ? own.battleCharacters : own.backupCharacters)
                .emplace_back(specs[i * 2 + std::size_t(number)].character_id, -1,
                              CharacterMasterProxy::Growth{.level = 40, .supportSkill = CosmoType(i % 3)}, true);
        const std::string told = PeerWire::Write(PeerTeam::ToMessage(own));
        TeamInfoMessage rich = PeerTeam::ToMessage(own);
        for (auto* const side : {&rich.battleCharacters, &rich.backupCharacters})
            for (CharacterMasterMessage& one : *side) {
                const EquipmentAbilityInfoMessage ability{.abilityId = 1200, .effectParam1 = 150, .effectParam2 = 3};
                one.equipments.assign(
                    6, {.equipmentId = 3000, .ability1 = ability, .ability2 = ability, .ability3 = ability});
                one.boostSkills.assign(8, {.boardId = 300, .releaseFlags = 0xFFFFF});
            }
        std::printf("client %d: a side of %zu bytes, of %zu with equipment\n", number, told.size(),
                    PeerWire::Write(rich).size());
        for (int i = 0; i < 4; i++) {
            link->SendToPeer({{PeerMessageHeader::TargetClass::MatchingManager, 1}, told});
            Run(0.5);
        }
        if (!enemy)
            return (void)std::printf("client %d: heard of no enemy\n", number);
        battle =
            &Instantiate(Template<BattleManager>{"Battle"}, SceneRoot::Instance()->GetGameObject().AddChild("scene"));
        battle->SetBattleSetting({.playerTeam = own,
                                  .enemyTeam = *enemy,
                                  .spec = {.mode = BattleSetting::Mode::Online,
                                           .lastTurn = 20,
                                           .timeLimit = 5,
                                           .supplyCosmo = 4,
                                           .isNetwork = true},
                                  .playerInitiative = ClientRequest::Instance()->UserId() < link->OpponentId()});
        bool hasEnded = false;
        battle->isAutoPlay = true;
        battle->playerTeam->aiEngine->SetEnabled(true);
        battle->enemyTeam->aiEngine->SetEnabled(false);
        battle->onTerminateBattle.Add(Free([&] { hasEnded = true; }));
        battle->StartCoroutine(Begin(battle));
        const auto start = Time::now();
        std::int32_t turn = 0;
        Run(600, [&] {
            if (battle->currentTurn != turn)
                std::printf("client %d: %5.1f s turn %d\n", number, Since(start), turn = battle->currentTurn);
            return hasEnded || battle->isProblemOccuredWithP2P;
        });
        std::uint64_t sum = 0;
        for (const TurnDigest::Line& line : battle->turnDigest.Lines())
            sum = sum * 31 + line.state;
        std::printf("client %d: %s after %.1f s, result %d, %zu fingerprints, together %016lx\n", number,
                    hasEnded ? "over" : "stuck", Since(start), int(battle->battleResult),
                    battle->turnDigest.Lines().size(), sum);
        Run(3); // the other one may still need to hear the end
    }

    bool IsConnected() const { return link->IsConnected(); }
    void Pause(bool isPaused) { link->OnApplicationPause(isPaused); }
    const std::vector<std::string>& Log() const { return game.Log(); }

private:
    static Routine Begin(Ref<BattleManager> battle) {
        co_yield battle->Initialize();
        battle->StartBattleFlow();
    }

    void Hear(const PeerMessage& message) {
        if (message.header.targetClass == PeerMessageHeader::TargetClass::MatchingManager)
            if (const auto team = PeerWire::Read<TeamInfoMessage>(message.body); team && !enemy)
                enemy = PeerTeam::FromMessage(*team);
        if (message.header.targetClass != PeerMessageHeader::TargetClass::BattleManager || battle)
            return;
        const auto flow = PeerWire::Read<FlowSyncMessage>(message.body);
        if (message.header.messageType == 0)
            link->SendToPeer({{PeerMessageHeader::TargetClass::BattleManager, 1}, message.body});
        else if (flow && std::size_t(flow->turn) < sent.size())
            times.push_back(Since(sent[std::size_t(flow->turn)]) * 1000);
    }

    int number;
    std::optional<TeamInfo> enemy;
    Ref<BattleManager> battle;
    std::vector<Time::time_point> sent;
    std::vector<double> times;
};

void Play(int number, std::uint16_t port, bool isDirect, const std::string& end, double seconds) {
    Client client(number, port, isDirect);
    client.Meet();
    if (!client.IsConnected())
        return;
    client.Talk();
    if (end == "battle")
        client.Fight();
    else if (number == 1 || end == "relay")
        client.WaitForEnd();
    else if (end == "leave")
        std::_Exit(0); // without a word
    else {
        client.Pause(true);
        std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
        client.Pause(false);
        client.WaitForEnd();
    }
    for (const std::string& line : client.Log())
        std::printf("client %d: %s\n", number, line.c_str());
}

}

int main(int count, char** arguments) {
    if (count < 3)
        return std::fputs("usage: link-benchmark direct|relay battle|leave|relay|sleep [seconds]\n", stderr), 1;
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    const std::string end = arguments[2];
    std::array<int, 2> ports{};
    if (pipe(ports.data()) != 0)
        return 1;
    std::array<pid_t, 2> clients{};
    for (int number = 1; number <= 2; number++) {
        clients[std::size_t(number - 1)] = fork();
        if (clients[std::size_t(number - 1)] != 0)
            continue;
        std::uint16_t port = 0;
        if (read(ports[0], &port, sizeof port) != sizeof port)
            return 1;
        Play(number, port, arguments[1] == std::string("direct"), end, count > 3 ? std::atof(arguments[3]) : 0);
        return 0;
    }
    StandIn::Relay relay;
    StandIn::StandInServers servers;
    {
        const auto lock = servers.world.Lock();
        servers.world.relay = &relay;
    }
    for (int i = 0; i < 2; i++) {
        const std::uint16_t port = servers.login.Port();
        if (write(ports[1], &port, sizeof port) != sizeof port)
            return 1;
    }
    if (end == "relay") {
        std::this_thread::sleep_for(std::chrono::seconds(25));
        relay.Kill();
        std::puts("the relay is gone");
    }
    for (const pid_t client : clients)
        waitpid(client, nullptr, 0);
}
