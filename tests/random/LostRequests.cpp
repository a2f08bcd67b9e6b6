// Goes through the whole game by its buttons. Each kind of request gets lost once on its way; once its reply is lost,
// once it is late, once the server refuses it. Whenever the player can go on, the client knows what the servers know,
// and they have done nothing twice. In the end it tells which kinds no screen has sent.
//
//     lost-requests [begins of the names of those kinds that are disturbed]...

#include "data/master/StoryGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "devtools/Explorer.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/InputField.hpp"
#include "protocol/api/AllMessages.hpp"
#include "random/Knowledge.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "scenes/friends/FriendList.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/menu/LanguageSelect.hpp"
#include "scenes/menu/OptionScene.hpp"
#include "scenes/menu/PlayerInfo.hpp"
#include "scenes/menu/ProfileChoice.hpp"
#include "scenes/shops/ExchangeShop.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "shell/web/WebViewPopup.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"
#include "standin/server/Relay.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/protocol/LogLines.hpp"

#include <cstdio>
#include <cstdlib>
#include <random>
#include <set>

namespace {

using namespace Zephyk::Api;

constexpr std::int64_t UID = 7;

enum class Fault { RequestLost, ReplyLost, ReplyLostAndGivenUp, Late, Refused, None };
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

class LostRequests : public Explorer {
public:
    LostRequests(Application& application, AllServers& servers, const std::vector<std::string>& kinds);

    /// From the start on, again and again, as long as there is something new to disturb.
    void Play();
    /// What has come of each kind.
    void Tell() const;
    bool IsRight() const { return wrong == 0; }

private:
    using Possessions = std::map<std::string, std::string>;
    struct Strike {
        std::uint16_t command = 0;
        Fault fault = Fault::None;
    };

    /// From home: whatever takes several right steps, until it was disturbed in all ways.
    void FollowPlans();
    void Insist(std::set<std::uint16_t> commands, const std::function<void()>& steps);
    void ChooseTitle();
    void SearchSomebody();
    void ChangeLanguage();
    void Boost(int panel);
    void LosePieces(bool isSale);
    void ChangeName();
    void WantOtherGoods();
    void LinkAccount();
    void LeaveBattle();
    void TrainAgain();
    /// What the servers hold of the player. The client learns it with the next start.
    template <class Change>
    void ChangeWorld(Change change);
    template <class Page>
    Page& Open();

    void Step() override;
    bool OnPressed() override;
    void Wait();
    void TryOut();
    void Arm();
    void Overcome(Strike strike);
    void AnswerError(Fault fault);
    void CompareBeliefs();
    void Report(const std::string& fault);
    Possessions WhatThePlayerHas();

    AllServers& servers;
    const std::map<std::uint16_t, std::string> names = NamesOfRequests();
    std::map<std::uint16_t, Fault> next; // of each kind
    std::set<std::uint16_t> plans;       // kinds that alone are disturbed now
    // Under the world's lock, for they are written where the servers run
    Strike strike;
    Possessions possessions; // once the request was carried out
    std::string doneTwice;

    std::mt19937 random;
    std::set<std::string> screens; // that were tried
    Strike last;
    std::string beliefs;
    bool wasDisturbed = false;
    int wrong = 0;
};

LostRequests::LostRequests(Application& application, AllServers& servers, const std::vector<std::string>& kinds)
    : Explorer(application), servers(servers) {
    for (const auto& [command, name] : names)
        next[command] = std::ranges::any_of(kinds, [&](const std::string& kind) { return name.starts_with(kind); })
                            ? Fault::RequestLost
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

/// What can be gained and spent.
LostRequests::Possessions LostRequests::WhatThePlayerHas() {
    StandIn::Player& player = servers.game.world.GetPlayer(UID);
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
            Report("the player is stuck at " + SceneRoot::Instance()->CurrentSceneTag());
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
    auto* const dialog = dynamic_cast<CommonDialog*>(SceneRoot::Instance()->PiledScene().Get());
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
    const Ref<SceneBase> screen = SceneRoot::Instance()->ActiveScene();
    if (!IsPlaying() || SceneRoot::Instance()->PiledScene() || screen->SceneTag() == Home::TAG ||
        !screens.insert(screen->SceneTag()).second)
        return;
    const std::string tag = screen->SceneTag();
    for (int presses = 0; presses < PRESSES && IsPlaying(); presses++) {
        if (SceneRoot::Instance()->ActiveScene()->SceneTag() != tag) {
            SceneRoot::Instance()->ChangeInstantScene(tag);
            Run(MOMENT);
            Settle();
        }
        const GameObject& shown = SceneRoot::Instance()->CurrentScene()->GetGameObject();
        for (InputField* const field : shown.GetInChildren<InputField>())
            field->SetText(std::to_string(StandIn::FIRST_NEIGHBOUR + random() % 3)); // a name, or somebody to search
        std::vector<ButtonExpansion*> buttons = shown.GetInChildren<ButtonExpansion>();
        std::erase_if(buttons, [](const ButtonExpansion* button) { return !button->IsTouchable(); });
        if (buttons.empty())
            return;
        const GameObject& button = buttons[random() % buttons.size()]->GetGameObject();
        lastPress = "any of " + SceneRoot::Instance()->CurrentSceneTag() + ": " + button.Name();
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
    if (!ClientRequest::Instance()->IsIdle() || SceneRoot::Instance()->CurrentSceneTag() != Home::TAG)
        return;
    const std::string now = WrongBeliefs(servers.game.world, UID);
    if (now != beliefs)
        Report("the client believes" + now);
    beliefs = now;
}

void LostRequests::Play() {
    ReachHome();
    FollowPlans();
    for (std::map<std::uint16_t, Fault> before; before != next; Forget()) {
        before = next;
        screens.clear();
        Explore(Home::TAG);
    }
}

void LostRequests::FollowPlans() {
    Insist({SetHonorRequest::CmdId}, [this] { ChooseTitle(); });
    Insist({SearchUserRequest::CmdId}, [this] { SearchSomebody(); });
    Insist({SetOptionsRequest::CmdId}, [this] { ChangeLanguage(); });
    Insist({UnlockBoostPanelRequest::CmdId}, [this] { Boost(1); });
    Insist({UnlockBoostBoardRequest::CmdId}, [this] { Boost(SoulBoostBoard::CORE); });
    Insist({SellEquipmentRequest::CmdId}, [this] { LosePieces(true); });
    Insist({DisassembleEquipmentRequest::CmdId}, [this] { LosePieces(false); });
    Insist({SetEquipmentLockFlagRequest::CmdId},
           [] { EquipFunction::UpdateFavorite((*EquipFunction::UserEquip().begin()).id); });
    Insist({UpdateUserNameRequest::CmdId}, [this] { ChangeName(); });
    Insist({ReshuffleTradingItemListRequest::CmdId}, [this] { WantOtherGoods(); });
    Insist({GetSnsListRequest::CmdId, RegisterHvrIdRequest::CmdId, UnregisterSnsIdRequest::CmdId},
           [this] { LinkAccount(); });
    Insist({CheckBattleSessionRequest::CmdId}, [this] { LeaveBattle(); });
    Insist({RecoverStoryBattleRequest::CmdId}, [this] { TrainAgain(); });
}

void LostRequests::Insist(std::set<std::uint16_t> commands, const std::function<void()>& steps) {
    constexpr int MOST = 15; // times
    const auto isOpen = [this](std::uint16_t command) { return next.at(command) != Fault::None; };
    plans = std::move(commands);
    for (const auto& [command, name] : names)
        servers.game.agent.SetOrder(command, {});
    Arm();
    for (int times = 0; times < MOST && std::ranges::any_of(plans, isOpen); times++) {
        lastPress = "on purpose";
        steps();
        Run(MOMENT);
        ReachHome();
        CompareBeliefs();
    }
    plans.clear();
    Arm();
}

template <class Change>
void LostRequests::ChangeWorld(Change change) {
    {
        const auto lock = servers.game.world.Lock();
        change(servers.game.world.GetPlayer(UID));
    }
    StartAgain();
    ReachHome();
}

template <class Page>
Page& LostRequests::Open() {
    SceneRoot::Instance()->OpenScene(Page::TAG);
    WaitFor(Page::TAG);
    Run(MOMENT);
    return dynamic_cast<Page&>(*SceneRoot::Instance()->CurrentScene());
}

void LostRequests::ChooseTitle() {
    Honor& titles = Open<Honor>();
    const auto isNew = [&titles](const Honor::Entry& title) { return title.id != titles.Chosen(); };
    titles.OnCheck(std::ranges::find_if(titles.Entries(), isNew)->id);
}

void LostRequests::SearchSomebody() {
    FriendList& friends = GoTo<FriendList>();
    friends.OnTabButtonPressed(int(FriendList::Tab::Search));
    friends.searchInputField->SetText(StandIn::FriendCode(StandIn::FIRST_NEIGHBOUR));
    friends.OnClickSearch();
}

void LostRequests::ChangeLanguage() {
    Open<OptionScene>().OnLaunguageChangeButtonPressed();
    WaitFor(LanguageSelect::TAG);
    Run(MOMENT);
    const auto& select = dynamic_cast<LanguageSelect&>(*SceneRoot::Instance()->CurrentScene());
    const bool isEnglish = LanguageMasterData::ViewLanguage() == Language::English;
    select.languageSelectButton[isEnglish ? 0 : 1]->OnForceClick();
    select.buttons.back()->OnForceClick();
}

/// The core opens the next board, once its own is full.
void LostRequests::Boost(int panel) {
    constexpr std::int64_t THIRTY_PANELS = (std::int64_t(1) << 31) - 2, LEVEL_100 = 130'000;
    std::int32_t who = -1;
    ChangeWorld([&who, panel](StandIn::Player& player) {
        const auto isNew = [](const CharacterInfo& one) {
            return one.boostList.size() == 1 && one.boostList[0].boostFlag == 0;
        };
        CharacterInfo& next = *std::ranges::find_if(player.Get<StandIn::Characters>().owned, isNew);
        if (panel == SoulBoostBoard::CORE)
            next.boostList[0].boostFlag = THIRTY_PANELS;
        StandIn::Characters::AddExperience(next, LEVEL_100);
        who = next.characterId;
    });
    ChangeTo<SoulBoostBoardScene>([who](SoulBoostBoardScene& kite) { kite.Setting(who); });
    WaitFor(SoulBoostBoardScene::TAG);
    Settle();
    const SoulBoostBoardScene& kite = *ActivePage<SoulBoostBoardScene>();
    kite.BoostBoard->Panel(panel).PanelButton->OnForceClick();
    Run(MOMENT);
    kite.BoostButton->OnForceClick();
}

void LostRequests::LosePieces(bool isSale) {
    EquipListAndSale& list = GoTo<EquipListAndSale>();
    if (!isSale)
        list.OnMode();
    for (const auto& piece : EquipFunction::UserEquip())
        if (!piece.favorite && !EquipFunction::CheckCharacterEquip(piece.id)) {
            list.List->Click(piece.id);
            Run(MOMENT);
            if (list.SaleButton->IsTouchable()) // some can't be taken apart
                break;
        }
    list.OnRequest();
}

void LostRequests::ChangeName() {
    Open<PlayerInfo>().OnNameInput();
    WaitFor(NameInputDialog::TAG);
    Run(MOMENT);
    auto& dialog = dynamic_cast<NameInputDialog&>(*SceneRoot::Instance()->CurrentScene());
    dialog.TextInputField->SetText("Nadia" + std::to_string(random() % 100));
    dialog.OnValueChanged();
    dialog.DecideButton->OnForceClick();
}

/// There are others once a day.
void LostRequests::WantOtherGoods() {
    ChangeWorld([this](StandIn::Player&) { servers.game.world.clockAhead += std::chrono::hours(24); });
    GoTo<ExchangeShop>().OnClickShuffle();
}

/// Or takes the link back, if there is one.
void LostRequests::LinkAccount() {
    constexpr int MOST = 8; // dialogs
    SceneRoot::Instance()->StartCoroutine(AccountCooperationDialog::RegistryOpen());
    for (int dialogs = 0; dialogs < MOST; dialogs++) {
        Run(MOMENT);
        const auto* const page = dynamic_cast<WebViewPopup*>(SceneRoot::Instance()->CurrentScene().Get());
        if (!page && SceneRoot::Instance()->PiledScene())
            Answer();
        else if (page)
            for (const WebParagraph* const row : page->view->GetGameObject().GetInChildren<WebParagraph>())
                if (row->Words() == "Juniper")
                    row->button->OnForceClick();
    }
}

void LostRequests::LeaveBattle() {
    constexpr std::int32_t BATTLE = 10100400;
    constexpr int MOST = 40; // moments
    ChangeTo<StoryDetail>([](StoryDetail& detail) {
        detail.Setup(StoryType::Episode, StoryFunction::GetStoryTopId(BATTLE), BATTLE, DifficultyType::Normal);
    });
    WaitFor(StoryDetail::TAG);
    Settle();
    ActivePage<StoryDetail>()->startButton->OnForceClick();
    for (int moments = 0; moments < MOST && !ActivePage<Battle>(); moments++) {
        Run(MOMENT);
        if (!ActivePage<Battle>())
            Answer();
    }
    StartAgain();
}

/// There was no training left today.
void LostRequests::TrainAgain() {
    const story_train row = *story_train::data().begin();
    ChangeWorld([&row](StandIn::Player& player) {
        player.Get<StandIn::Story>().trainings[row.battle_id] = {.trainBattleId = row.battle_id,
                                                                 .updateDate = player.Now()};
    });
    StoryList::Open(StoryType::Train, StoryFunction::GetStoryTopId(row.story_master_id), StoryList::From::Top,
                    row.story_master_id);
    WaitFor(StoryList::TagOf(StoryType::Train));
    Settle();
    ActivePage<StoryList>()->OnClickBattle(row.story_master_id);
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

}

int main(int argc, char** argv) {
    LogLines::Listen(); // connections end all the time
    const TemporaryFolder folder;
    const StandIn::Relay relay;
    AllServers servers;
    PlayedDevice device(servers, folder.Path());
    device.SignIn(servers, UID);
    {
        const auto lock = servers.game.world.Lock();
        StandIn::Player& player = servers.game.world.GetPlayer(UID);
        StandIn::AddNeighbours(servers.game.world, player);
        StandIn::AddRivals(servers.game.world);
        StandIn::AddHistory(servers.game.world, player);
        servers.game.world.relay = &relay;
        servers.game.world.sparesLonePlayers = true;
    }
    device.Begin();
    LostRequests walk(device.game.GetApplication(), servers,
                      argc > 1 ? std::vector<std::string>(argv + 1, argv + argc) : std::vector<std::string>{""});
    try {
        walk.Play();
    } catch (const std::exception& error) {
        std::printf("%s\n", error.what());
    }
    walk.Tell();
    for (const std::string& line : device.game.Log())
        std::printf("log: %s\n", line.c_str());
    return walk.IsRight() ? EXIT_SUCCESS : EXIT_FAILURE;
}
