// A player who walks through the whole game with quick fingers: what the screens show, the game's menu, the back key.
// Replies fail to come, hours pass, the app goes to the background, parts of the game close. He must never be stuck:
// whatever has happened, back keys and the game's own questions lead home. Battles are left out, for they take long.

#include "data/UserDataRoot.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/demo/StoryDemoBackLogManager.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "scenes/home/Home.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/protocol/LogLines.hpp"
#include "support/standin/WrongReplies.hpp"

#include <cstdio>
#include <cstdlib>
#include <random>
#include <ranges>

namespace {

using namespace Zephyk::Api;

class RandomWalk {
public:
    explicit RandomWalk(int seed);

    void Play(int steps);
    /// What the game has logged, and whether the player is stuck.
    std::vector<std::string> Faults();
    const std::string& Story() const { return story; }

private:
    int Below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }
    static SceneRoot& Root() { return *SceneRoot::Instance(); }
    Application& Game() { return device.game.GetApplication(); }

    void Step();
    void Run(int frames);
    void Move();
    void Tap(const ButtonExpansion& button);
    void TapSomething();
    void PressBackKey();
    void LeaveApp();
    void MakeTrouble();
    static bool MayEndTheWalk(std::uint16_t command);
    bool ComesHome();
    void Answer();
    static bool IsAtHome();

    std::mt19937 random;
    AllServers servers;
    TemporaryFolder folder;
    PlayedDevice device{servers, folder.Path()};
    std::string story, shownTag;
};

RandomWalk::RandomWalk(int seed) : random(static_cast<unsigned>(seed)) {
    device.SignIn(servers, 7);
    device.Begin();
    device.PlayTo(Home::TAG);
}

/// While a server owes a reply, time flies.
void RandomWalk::Step() {
    const bool isMute = !Pending::WaitForAll(std::chrono::milliseconds(20));
    Game().Step(isMute ? 1 : 1.0 / 60);
    if (const std::string tag = Root().CurrentSceneTag(); tag != shownTag) {
        story += "\n  " + tag + ":";
        shownTag = tag;
    }
}

void RandomWalk::Run(int frames) {
    for (int frame = 0; frame < frames; frame++)
        Step();
}

void RandomWalk::Play(int steps) {
    for (int step = 0; step < steps; step++) {
        Move();
        if (Below(5) == 0)
            LeaveApp();
        Run(Below(3) == 0 ? Below(120) : Below(20));
    }
}

void RandomWalk::Move() {
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    const std::string tag = Root().CurrentSceneTag();
    const auto* const home = dynamic_cast<const Home*>(Root().CurrentScene().Get());
    const int choice = Below(24);
    if (choice == 0)
        MakeTrouble();
    else if (choice < 4)
        PressBackKey();
    else if (tag == "Attention" || tag == "Title" || tag == "NovirStoryDemo")
        device.Touch(); // there is more to see behind it
    else if (footer.IsOpenSubView())
        Tap(*footer.SubView().ways[random() % footer.SubView().ways.size()].button);
    else if (home && choice < 14)
        Tap(*home->ways[0].button); // the story, where most of the game is
    else if (choice < 6)
        Tap(*footer.defaultMenuButton.button);
    else
        TapSomething();
}

/// Sometimes for longer, sometimes with a second finger.
void RandomWalk::Tap(const ButtonExpansion& button) {
    story += " " + button.GetGameObject().Name();
    const Vector2 place = Finger::CenterOf(button.GetGameObject());
    Touches& touches = Game().GetDevice().touches;
    const int fingers = Below(5) == 0 ? 2 : 1;
    for (int finger = 0; finger < fingers; finger++)
        touches.Press(finger, place);
    Run(Below(8) == 0 ? 60 : 2);
    for (int finger = 0; finger < fingers; finger++)
        touches.Release(finger);
}

void RandomWalk::TapSomething() {
    const Ref<SceneBase> top = Root().CurrentScene();
    std::vector<ButtonExpansion*> buttons;
    if (top)
        buttons = top->GetGameObject().GetInChildren<ButtonExpansion>();
    if (const auto* const team = dynamic_cast<const Select6_3*>(top.Get()))
        std::erase(buttons, team->nextButton.Get()); // it leads into the battle
    if (!buttons.empty())
        Tap(*buttons[random() % buttons.size()]);
}

void RandomWalk::PressBackKey() {
    story += " back";
    Game().GetDevice().backKey.Press();
}

/// For a moment, often while something opens or closes.
void RandomWalk::LeaveApp() {
    Run(Below(15));
    story += " (away)";
    Game().Pause(true);
    Run(Below(3));
    Game().Pause(false);
}

void RandomWalk::MakeTrouble() {
    switch (Below(5)) {
    case 0: {
        story += " (hours pass)";
        const auto lock = servers.game.world.Lock();
        servers.game.world.clockAhead += std::chrono::hours(1 + Below(24));
        return;
    }
    case 1:
        story += " (title)";
        return Root().ForceTitleBack();
    case 2:
        story += " (closed)";
        return Root().OpenSceneMaintenanceError(30005);
    case 3:
        story += " (lies)";
        for (const auto& [command, messages] : AgentMessages().Commands())
            if (!MayEndTheWalk(command))
                servers.game.agent.SetOrder(command, {.change = WrongReplies(random())});
        return;
    default:
        story += " (silence)";
        constexpr int STORY_COMMANDS = 0x1200; // the first of them
        servers.game.agent.SetOrder(std::uint16_t(STORY_COMMANDS + Below(16)), {.reply = StandIn::Order::Reply::None});
    }
}

/// The app may have to be updated, and the tutorial played, with its battles.
bool RandomWalk::MayEndTheWalk(std::uint16_t command) {
    return command == HelloRequest::CmdId || command == GetVersionRequest::CmdId || command == GetValueRequest::CmdId;
}

bool RandomWalk::IsAtHome() {
    const Ref<SceneBase> top = Root().CurrentScene();
    return top && top->SceneTag() == Home::TAG && top->MayClose() &&
           !GeneralRoot::Instance()->GetUIRay()->IsBlocking() && !GeneralRoot::Instance()->UIFooter()->IsOpenSubView();
}

bool RandomWalk::ComesHome() {
    constexpr int MOST_FRAMES = 30'000, BETWEEN_ANSWERS = 90;
    for (int frame = 1; frame < MOST_FRAMES && !IsAtHome(); frame++) {
        if (frame % BETWEEN_ANSWERS == 0)
            Answer();
        Step();
    }
    return IsAtHome();
}

/// By a button of a dialog, or by the way back.
void RandomWalk::Answer() {
    const Ref<SceneBase> top = Root().CurrentScene();
    if (!top || !top->IsUsable())
        return;
    if (top->SceneTag() == "Attention" || top->SceneTag() == "Title")
        return device.Touch();
    if (const auto* const film = dynamic_cast<const GachaProduction*>(top.Get())) // hears of no back key
        return Tap(*film->skipButton);
    const auto* const told = dynamic_cast<const NovirStoryDemo*>(top.Get());
    if (told && !told->backLogManager->IsBackLog()) // the back key would open it
        return told->skipButton->IsActiveAndEnabled() ? Tap(*told->skipButton) : device.Touch();
    const auto* const dialog = dynamic_cast<const DialogBase*>(top.Get());
    if (dialog && Below(3) > 0)
        for (const Ref<ButtonExpansion>& button : dialog->buttons | std::views::reverse)
            if (button->IsActiveAndEnabled())
                return Tap(*button);
    if (GeneralRoot::Instance()->UiTutorial()->IsShow()) // leads his finger, and hears of no back key
        return Below(2) == 0 ? device.Touch() : TapSomething();
    PressBackKey();
}

std::vector<std::string> RandomWalk::Faults() {
    const bool isHome = ComesHome();
    std::vector<std::string> faults = device.game.Log();
    std::erase_if(faults, [](const std::string& line) {
        constexpr std::array UNKNOWN{// ids of lying servers
                                     "item",
                                     "UserUnit: ",
                                     "equipment: ",
                                     "mission ",
                                     "scene: unknown",
                                     "asset ",
                                     "LanguageMasterData: ",
                                     "name of an item ",
                                     "iconScrollList: std::invalid_argument",
                                     "iconScrollList: std::runtime_error: 想定外のキャラID",
                                     "callback: std::invalid_argument",
                                     "package: ",
                                     "exchange: ",
                                     "standin: "};
        return std::ranges::any_of(UNKNOWN, [&line](const char* begin) { return line.starts_with(begin); });
    });
    if (!isHome)
        faults.push_back("stuck at " + Root().CurrentSceneTag());
    return faults;
}

}

int main(int argc, char** argv) {
    if (argc != 4) {
        std::puts("usage: random-walks <first seed> <number of seeds> <steps>");
        return EXIT_FAILURE;
    }
    const int first = std::atoi(argv[1]), count = std::atoi(argv[2]), steps = std::atoi(argv[3]);
    int wrong = 0;
    LogLines::Listen(); // connections end all the time
    for (int seed = first; seed < first + count; seed++) {
        RandomWalk walk(seed);
        walk.Play(steps);
        const std::vector<std::string> faults = walk.Faults();
        if (faults.empty() && count > 1)
            continue; // a single walk is told in any case
        wrong += faults.empty() ? 0 : 1;
        std::printf("seed %d:%s\n", seed, walk.Story().c_str());
        for (const std::string& fault : faults)
            std::printf("  fault: %s\n", fault.c_str());
        std::fflush(stdout);
    }
    std::printf("%d of %d walks end wrong\n", wrong, count);
    return wrong > 0 ? EXIT_FAILURE : EXIT_SUCCESS;
}
