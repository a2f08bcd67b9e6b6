// Goes through the whole game by its buttons. Each kind of request gets lost once on its way; once its reply is lost,
// once it is late, once the server refuses it. Whenever the player can go on, the client knows what the servers know,
// and they have done nothing twice. In the end it tells which kinds no screen has sent.
//
//     lost-requests [new] [begins of the names of those kinds that are disturbed]...
//
// With "new" it lives through the first day of a new player, once for each of these faults.

#include "random/LostRequests.hpp"

#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/InputField.hpp"
#include "protocol/api/AllMessages.hpp"
#include "random/Knowledge.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/home/Home.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/server/Relay.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/protocol/LogLines.hpp"

#include <cstdio>
#include <cstdlib>

namespace {

using namespace Zephyk::Api;

constexpr std::int64_t UID = 7;

using Fault = LostRequests::Fault;
constexpr std::array<const char*, 5> FAULTS{"lost", "done, but its reply lost",
                                            "done, but its reply lost, and the player gives up", "late", "refused"};

/// By their commands.
std::map<std::uint16_t, std::string> NamesOfRequests() {
    std::map<std::uint16_t, std::string> names;
    const auto add = [&names]<class Message>(std::type_identity<Message>) {
        if constexpr (Quillet::Runtime::RequestType<Message>)
            names[Message::CmdId] = TypeName(typeid(Message)).substr(sizeof "Zephyk::Api::" - 1);
    };
    const auto addAll = [&add]<class... Messages>(Quillet::Runtime::MessageList<Messages...>) {
        (add(std::type_identity<Messages>()), ...);
    };
    std::apply([&addAll](auto... lists) { (addAll(lists), ...); }, AllMessages());
    return names;
}

}

LostRequests::LostRequests(Application& application, AllServers& servers, const std::vector<std::string>& kinds,
                           Fault first)
    : Explorer(application), servers(servers), names(NamesOfRequests()) {
    for (const auto& [command, name] : names)
        next[command] = std::ranges::any_of(kinds, [&](const std::string& kind) { return name.starts_with(kind); })
                            ? first
                            : Fault::None;
    Arm();
}

/// Each kind has its next fault before it, until the first of them strikes.
void LostRequests::Arm() {
    const auto order = [this](std::uint16_t command, Fault fault) -> StandIn::Order {
        using Reply = StandIn::Order::Reply;
        constexpr std::chrono::milliseconds LATE{50};
        const auto change = [this, command, fault](const Quillet::Runtime::ByteString& reply) {
            if (strike.command == 0) {
                strike = {command, fault};
                possessions = WhatThePlayerHas();
            }
            return reply;
        };
        switch (fault) {
        case Fault::RequestLost: // as far as anybody can tell
            return {.status = StatusCode::ERROR_API_INVALID_PARAMETER, .reply = Reply::None, .change = change};
        case Fault::ReplyLost:
            return {.reply = Reply::None, .change = change, .drop = true};
        case Fault::ReplyLostAndGivenUp:
            return {.reply = Reply::None, .change = change};
        case Fault::Late:
            return {.delay = LATE, .change = change};
        case Fault::Refused:
            return {.status = StatusCode::ERROR_API_INVALID_PARAMETER, .change = change};
        default:
            return {};
        }
    };
    for (const auto& [command, fault] : next)
        if (plans.empty() || plans.contains(command))
            servers.game.agent.SetOrder(command, order(command, fault));
}

StandIn::Player& LostRequests::Player() const {
    return servers.game.world.GetPlayer(servers.game.world.accounts.begin()->second.uid);
}

/// What can be gained and spent.
LostRequests::Possessions LostRequests::WhatThePlayerHas() {
    StandIn::Player& player = Player();
    const auto text = []<class State>(const State& state) { return StandIn::Store(state).ToString(); };
    return {
        {"items", text(player.Get<StandIn::Items>())},           {"equipment", text(player.Get<StandIn::Equipment>())},
        {"characters", text(player.Get<StandIn::Characters>())}, {"presents", text(player.Get<StandIn::Presents>())},
        {"missions", text(StandIn::Missions::Of(player))},       {"links", text(servers.game.world.outsideAccounts)},
        {"stamina", text(player.Get<StandIn::Stamina>())}};
}

void LostRequests::Wait() {
    // While a server owes a reply, time flies.
    const bool isDisturbed = last.fault != Fault::None;
    const bool isMute = !Pending::WaitForAll(std::chrono::milliseconds(isDisturbed ? 5 : 1000));
    application.Step(isMute ? 1 : FRAME_SECONDS);
}

void LostRequests::Step() {
    Wait();
    auto lock = servers.game.world.Lock();
    const Strike now = strike;
    lock.unlock();
    if (now.command != 0)
        Overcome(now);
}

/// The player does what the game proposes until nobody waits for the servers any more.
void LostRequests::Overcome(Strike now) {
    last = now;
    wasDisturbed = true;
    next[now.command] = Fault(int(now.fault) + 1);
    for (const auto& [command, fault] : next)
        servers.game.agent.SetOrder(command, {});
    if (now.fault == Fault::ReplyLost)
        servers.game.agent.SetOrder(now.command, {.change = [this](const Quillet::Runtime::ByteString& reply) {
                                        for (const auto& [name, value] : WhatThePlayerHas())
                                            if (possessions[name] != value)
                                                doneTwice += " " + name;
                                        return reply;
                                    }});
    const auto isOver = [] {
        return ClientRequest::Instance()->IsIdle() && !SceneRoot::Instance()->IsOpenErrorDialog() &&
               !SceneRoot::Instance()->IsForceTitleBack();
    };
    constexpr int MOST = 5000, CALM = 10; // frames
    int calm = 0;
    for (int frame = 0; calm < CALM; frame++) {
        if (frame == MOST) {
            Report("the player is stuck at " + CurrentSceneTag());
            break;
        }
        Wait();
        if (now.fault == Fault::Late && frame == 1)
            application.GetDevice().backKey.Press();
        AnswerError(now.fault);
        calm = isOver() ? calm + 1 : 0;
    }
    auto lock = servers.game.world.Lock();
    if (!doneTwice.empty())
        Report("it was done twice:" + std::exchange(doneTwice, {}));
    strike = {};
    last.fault = Fault::None;
    lock.unlock();
    Arm();
}

void LostRequests::AnswerError(Fault fault) {
    if (!SceneRoot::Instance()->IsOpenErrorDialog())
        return;
    auto* const dialog = dynamic_cast<CommonDialog*>(PiledScene().Get());
    if (!dialog || !dialog->IsUsable())
        return;
    const auto isThere = [](const ButtonExpansion& button) { return button.GetGameObject().ActiveInHierarchy(); };
    if (isThere(*dialog->buttonCenter))
        dialog->buttonCenter->OnForceClick();
    else if (isThere(*dialog->buttonRight) && fault != Fault::ReplyLostAndGivenUp)
        dialog->buttonRight->OnForceClick();
    else
        dialog->buttonLeft->OnForceClick();
}

/// Some things take several presses in their order. So on each new screen the player first tries whatever he likes.
void LostRequests::TryOut() {
    constexpr int PRESSES = 60;
    const Ref<SceneBase> screen = ActiveScene();
    if (!IsPlaying() || PiledScene() || screen->SceneTag() == Home::TAG || !screens.insert(screen->SceneTag()).second)
        return;
    const std::string tag = screen->SceneTag();
    for (int presses = 0; presses < PRESSES && IsPlaying(); presses++) {
        if (ActiveScene()->SceneTag() != tag) {
            TapTo(tag);
            Run(MOMENT);
            Settle();
        }
        const GameObject& shown = CurrentScene()->GetGameObject();
        for (InputField* const field : shown.GetInChildren<InputField>())
            field->SetText(std::to_string(StandIn::FIRST_NEIGHBOUR + random() % 3)); // a name, or somebody to search
        std::vector<ButtonExpansion*> buttons = shown.GetInChildren<ButtonExpansion>();
        std::erase_if(buttons, [](const ButtonExpansion* button) { return !button->IsTouchable(); });
        if (buttons.empty())
            return;
        const GameObject& button = buttons[random() % buttons.size()]->GetGameObject();
        lastPress = "any of " + CurrentSceneTag() + ": " + button.Name();
        application.GetDevice().touches.Press(0, Finger::CenterOf(button));
        Run(0.1);
        application.GetDevice().touches.Release(0);
        Run(MOMENT);
        Settle();
        CompareBeliefs();
        wasDisturbed = true; // nobody knows how he came there
    }
}

bool LostRequests::OnPressed() {
    TryOut();
    CompareBeliefs();
    return !std::exchange(wasDisturbed, false);
}

/// At home nothing is half done.
void LostRequests::CompareBeliefs() {
    if (!ClientRequest::Instance()->IsIdle() || CurrentSceneTag() != Home::TAG)
        return;
    auto lock = servers.game.world.Lock();
    const std::int64_t uid = Player().Uid();
    lock.unlock();
    const std::string now = WrongBeliefs(servers.game.world, uid);
    if (now != beliefs)
        Report("the client believes" + now);
    beliefs = now;
}

void LostRequests::Play() {
    ReachHome();
    FollowPlans();
    const auto isOver = [this] {
        return std::ranges::all_of(next, [](const auto& kind) { return kind.second == Fault::None; });
    };
    for (std::map<std::uint16_t, Fault> before; before != next && !isOver(); Forget()) {
        before = next;
        screens.clear();
        Explore(Home::TAG);
    }
}

void LostRequests::Report(const std::string& fault) {
    wrong++;
    std::printf("%s: %s %s: %s\n", lastPress.c_str(), last.command ? names.at(last.command).c_str() : "nothing",
                last.fault == Fault::None ? "" : FAULTS[std::size_t(last.fault)], fault.c_str());
    std::fflush(stdout);
}

void LostRequests::Tell() const {
    std::string unseen;
    for (const auto& [command, name] : names)
        if (servers.game.agent.Received(command) == 0)
            unseen += " " + name;
        else if (next.at(command) != Fault::None)
            std::printf("%s came too rarely to be %s\n", name.c_str(), FAULTS[std::size_t(next.at(command))]);
    std::printf("never sent:%s\n", unseen.c_str());
}

namespace {

/// Their walk ends at home or, if they have come far, where there is nothing new any more.
bool Walk(const std::vector<std::string>& kinds, bool isNew, Fault first) {
    const TemporaryFolder folder;
    StandIn::Relay relay;
    AllServers servers;
    PlayedDevice device(servers, folder.Path());
    if (!isNew) {
        device.SignIn(servers, UID);
        const auto lock = servers.game.world.Lock();
        StandIn::Player& player = servers.game.world.GetPlayer(UID);
        StandIn::AddNeighbours(servers.game.world, player);
        StandIn::AddRivals(servers.game.world);
        StandIn::AddHistory(servers.game.world, player);
        servers.game.world.relay = &relay;
        servers.game.world.sparesLonePlayers = true;
    }
    device.Begin();
    LostRequests walk(device.game.GetApplication(), servers, kinds, first);
    bool isOver = false;
    try {
        isNew ? walk.ReachHome() : walk.Play();
        isOver = true;
    } catch (const std::exception& error) {
        std::printf("%s\n", error.what());
    }
    walk.Tell();
    for (const std::string& line : device.game.Log())
        std::printf("log: %s\n", line.c_str());
    return isOver && walk.IsRight();
}

}

int main(int argc, char** argv) {
    LogLines::Listen(); // connections end all the time
    std::vector<std::string> kinds(argv + 1, argv + argc);
    const bool isNew = !kinds.empty() && kinds.front() == "new";
    if (isNew)
        kinds.erase(kinds.begin());
    if (kinds.empty())
        kinds.emplace_back(); // with which all begin
    bool isRight = true;
    for (Fault first = Fault::RequestLost; first != Fault::None; first = isNew ? Fault(int(first) + 1) : Fault::None)
        isRight = Walk(kinds, isNew, first) && isRight;
    return isRight ? EXIT_SUCCESS : EXIT_FAILURE;
}
