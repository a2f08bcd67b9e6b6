// A player who sells items, takes presents and chooses phrases with quick fingers, while the connection fails.
// Afterwards nothing is lost, doubled or hidden: the client knows what the server knows, and each present is in the box
// or was taken.

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/device/Device.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "random/BadConnection.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/items/ItemBox.hpp"
#include "scenes/menu/ProfileChoice.hpp"
#include "scenes/presents/PresentBoxScene.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Profile.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/protocol/LogLines.hpp"

#include <cstdio>
#include <cstdlib>

namespace {

using namespace Zephyk::Api;

class RandomMenus {
public:
    explicit RandomMenus(int seed);

    void Play(int steps);
    std::string Faults();
    const std::vector<std::string>& ErrorLog() const { return game.Log(); }

private:
    int Below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }
    static SceneRoot& Root() { return *SceneRoot::Instance(); }

    void TapSomething();
    void Visit(const std::string& sceneTag);
    bool ComeToRest();
    void Download();
    std::size_t Presents() {
        const auto presents = game.world.Get<StandIn::Presents>();
        return presents.waiting.size() + presents.taken.size();
    }

    std::mt19937 random;
    TemporaryFolder folder;
    SmallGame game;
    BadConnection connection{game, random};
    std::size_t presentsAtFirst = 0;
};

RandomMenus::RandomMenus(int seed) : random(static_cast<unsigned>(seed)) {
    game.GetApplication().GetDevice().dataFolder = folder.Path();
    {
        const auto lock = game.world.servers.world.Lock();
        StandIn::Player& player = game.world.servers.world.GetPlayer(StandInWorld::UID);
        StandIn::Grow(player);
        auto& items = player.Get<StandIn::Items>();
        items.counts[{master::ItemCategory::GENERIC_MATERIAL, 3}] = 9990; // some presents don't fit
        items.zeny = Below(2) == 0 ? items.zeny : 999'999'000;
    }
    presentsAtFirst = Presents();
    game.GoTo("Home");
    Download();
}

void RandomMenus::Play(int steps) {
    constexpr std::array COMMANDS{SellItemRequest::CmdId, ReceivePresentBoxRequest::CmdId, GetPresentBoxRequest::CmdId,
                                  GetNotificationStatusRequest::CmdId, SetAssistPhraseRequest::CmdId};
    for (int step = 0; step < steps; step++) {
        const int choice = Below(20);
        const std::string shown = Root().CurrentSceneTag();
        if (shown == "Home" && Below(3) == 0)
            Root().OpenScene(AssistPhrase::TAG);
        else if (choice == 0 || shown == "Home") // also after a return to the title
            Visit(Below(2) == 0 ? ItemBox::TAG : PresentBoxScene::TAG);
        else if (choice == 2)
            connection.Disturb(COMMANDS[random() % COMMANDS.size()]);
        else if (choice == 3)
            game.GetApplication().GetDevice().backKey.Press();
        else
            TapSomething();
        for (int frames = Below(40); frames > 0; frames--)
            connection.Step();
    }
}

void RandomMenus::Visit(const std::string& sceneTag) {
    const auto open = [this] {
        if (const Ref<SceneBase> shown = Root().ActiveScene(); ItemBox* const box = dynamic_cast<ItemBox*>(shown.Get()))
            box->Setup(Below(ItemBox::CATEGORIES));
    };
    TapTo(sceneTag, Free(open));
}

/// Sometimes for longer, sometimes with a second finger on the same button.
void RandomMenus::TapSomething() {
    const Ref<SceneBase> top = Root().CurrentScene();
    if (!top || top->SceneTag() == "Home")
        return;
    const std::vector<ButtonExpansion*> buttons = top->GetGameObject().GetInChildren<ButtonExpansion>();
    if (buttons.empty())
        return;
    const Vector2 place = Finger::CenterOf(buttons[random() % buttons.size()]->GetGameObject());
    Touches& touches = game.GetApplication().GetDevice().touches;
    const int fingers = Below(4) == 0 ? 2 : 1;
    for (int finger = 0; finger < fingers; finger++)
        touches.Press(finger, place);
    for (int frames = Below(4) == 0 ? 120 : 2; frames > 0; frames--)
        connection.Step();
    for (int finger = 0; finger < fingers; finger++)
        touches.Release(finger);
}

/// Closes what is open.
bool RandomMenus::ComeToRest() {
    const auto isAtRest = [] {
        return ClientRequest::Instance()->IsIdle() && !Root().PiledScene() && !Root().IsChange() &&
               Root().ActiveScene() && Root().ActiveScene()->IsUsable() &&
               !GeneralRoot::Instance()->GetUIRay()->IsBlocking();
    };
    for (int frames = 0; frames < 20'000; frames++) {
        if (isAtRest())
            return true;
        if (frames % 120 == 0 && Root().PiledScene())
            TapSomething();
        else if (frames % 120 == 60)
            game.GetApplication().GetDevice().backKey.Press();
        connection.Step();
    }
    return false;
}

void RandomMenus::Download() {
    const auto ask = [](std::shared_ptr<bool> done) -> Routine {
        co_yield Root().DownloadUserData({});
        *done = true;
    };
    const auto isDone = std::make_shared<bool>(false);
    Root().StartCoroutine(ask(isDone));
    game.RunUntil([&] { return *isDone; });
}

std::string RandomMenus::Faults() {
    if (!ComeToRest())
        return " no-rest:" + Root().CurrentSceneTag();
    if (Player().unit.unitInfo.empty()) { // as after every return to the title
        connection.Mend();
        Download();
    }
    std::string faults;
    const auto expect = [&faults](bool isRight, const std::string& fault) {
        if (!isRight)
            faults += " " + fault;
    };
    const auto items = game.world.Get<StandIn::Items>();
    const Mirror::OwnItemInfo& owned = Player().item;
    expect(owned.Zeny() == items.zeny, "zeny");
    expect(owned.Stones() == items.StoneCount(), "stones");
    for (const auto& [key, count] : items.counts)
        expect(ItemParameter::GetItemNum(std::int32_t(key.first), key.second) == count,
               "item-" + std::to_string(int(key.first)) + "-" + std::to_string(key.second));
    expect(Presents() == presentsAtFirst, "presents");
    const std::int32_t phrase = Player().common.assistPhraseId;
    expect(phrase == 0 || phrase == game.world.Get<StandIn::Profile>().assistPhraseId, "phrase"); // 0 after the title
    expect(!GeneralRoot::Instance()->GetUILoading()->isRferring(), "overlay");
    return faults;
}

}

int main(int argc, char** argv) {
    if (argc != 4) {
        std::puts("usage: random-menus <first seed> <number of seeds> <steps>");
        return EXIT_FAILURE;
    }
    const int first = std::atoi(argv[1]), count = std::atoi(argv[2]), steps = std::atoi(argv[3]);
    int wrong = 0;
    LogLines::Listen(); // connections end all the time
    for (int seed = first; seed < first + count; seed++) {
        RandomMenus menus(seed);
        menus.Play(steps);
        if (const std::string faults = menus.Faults(); !faults.empty()) {
            wrong++;
            std::printf("seed %d:%s\n", seed, faults.c_str());
            for (const std::string& error : menus.ErrorLog())
                std::printf("  log: %s\n", error.c_str());
        }
    }
    std::printf("%d of %d players end wrong\n", wrong, count);
    return wrong > 0 ? EXIT_FAILURE : EXIT_SUCCESS;
}
