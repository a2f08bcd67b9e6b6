// The client. In a window it is played; without a display it walks through the screens and leaves a picture of each.

#include "GameTypes.hpp"
#include "RareDays.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "devtools/DebugTop.hpp"
#include "devtools/EngineLogAppender.hpp"
#include "devtools/PictureTour.hpp"
#include "devtools/ServerAddresses.hpp"
#include "devtools/overlay/DebugRoot.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/drawing/Window.hpp"
#include "engine/records/Digest.hpp"
#include "engine/records/Records.hpp"
#include "engine/sound/Sound.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/startup/Startup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/platform/QvLogManager.hpp"
#include "standin/StandInServers.hpp"
#include "standin/WorldFile.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/data/Bundles.hpp"
#include "standin/data/DataServer.hpp"
#include "standin/server/Relay.hpp"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <exception>
#include <filesystem>
#include <fstream>
#include <locale>
#include <map>
#include <thread>
#include <unistd.h>

namespace {

/// The window that has the servers leaves their addresses in its folder, for others.
constexpr const char* ADDRESSES = "servers.json";

/// All that the client plays on, in this process, with a player who has come far, and whose game other devices can take
/// over. Another window can play on the same servers, as his friend.
struct Servers {
    /// What they know of their players is kept in the folder.
    explicit Servers(const std::filesystem::path& folder) {
        Welcome(UID);
        Welcome(FRIEND);
        auto lock = game.world.Lock();
        StandIn::AddRivals(game.world);
        game.world.outsideAccounts[{std::int32_t(Zephyk::Api::SnsType::Hvr), "Nadia"}] = UID;
        game.world.GetPlayer(UID).Get<StandIn::Friends>().friends[FRIEND] = false;
        game.world.GetPlayer(FRIEND).Get<StandIn::Friends>().friends[UID] = false;
        for (const std::int64_t uid : {UID, FRIEND})
            StandIn::AddHistory(game.world, game.world.GetPlayer(uid));
        BecomeRosa(game.world.GetPlayer(FRIEND));
        game.world.relay = &relay;
        game.world.sparesLonePlayers = true;
        lock.unlock();
        file.emplace(game.world, folder / "world.json");
    }

    /// He goes on with his game. On the second day he has neighbours, so that nobody plays alone.
    void Resume(std::int64_t uid) {
        auto lock = game.world.Lock();
        const bool isKnown = game.world.Players().contains(uid);
        StandIn::Player& player = game.world.GetPlayer(uid);
        const auto& known = player.Get<StandIn::Friends>();
        if (isKnown && known.friends.empty() && known.requests.empty())
            StandIn::AddNeighbours(game.world, player);
        lock.unlock();
        if (!isKnown)
            Welcome(uid); // their file is lost
    }

    /// Gives him a game in which he has come far.
    void Welcome(std::int64_t uid) {
        const auto lock = game.world.Lock();
        StandIn::Grow(game.world.GetPlayer(uid));
        StandIn::AddNeighbours(game.world, game.world.GetPlayer(uid));
    }

    /// Two windows must be told apart at a glance.
    static void BecomeRosa(StandIn::Player& player) {
        auto& profile = player.Get<StandIn::Profile>();
        profile.name = "Rosa";
        profile.honorId = 2;
        profile.assistPhraseId = 17;
        constexpr std::array<std::int16_t, 6> PARTY{18, 5, 22, 10, 7, 12}; // Runa leads it
        for (std::size_t place = 0; place < PARTY.size(); place++)
            player.Get<StandIn::Parties>().parties.front().partyCharacters.at(place).characterId = PARTY[place];
    }

    static constexpr std::int64_t UID = 7, FRIEND = 8;
    StandIn::DataServer data;
    const StandIn::Relay relay;
    StandIn::StandInServers game;
    std::optional<StandIn::WorldFile> file;
};

/// What the command line says.
struct Arguments {
    std::string content;
    std::string saves = "saves";
    Language language = Language::None; // that of the options
    std::string scene;                  // the one to begin with
    std::string joined;                 // the folder of the window whose servers it plays on, in place of its own
    std::string servers;                // a file with the settings of a publisher's servers, in place of its own
    std::string packed;                 // a folder for what his data server has to serve: then nothing is played
    std::string height = "1920";        // without a display, of the screen by a width of 1080
    bool isNew = false;                 // makes an account, unless the folder holds one
    bool isDebug = false;               // measures all the time, and logs what happens on the connections

    Arguments(int argc, char** argv) {
        std::vector<std::string> places;
        const std::map<std::string, std::string*> values = {{"--scene", &scene},
                                                            {"--join", &joined},
                                                            {"--servers", &servers},
                                                            {"--pack", &packed},
                                                            {"--height", &height}};
        const std::map<std::string, bool*> switches = {{"--new", &isNew}, {"--debug", &isDebug}};
        bool isKnown = true; // all that is asked for
        for (int i = 1; i < argc && isKnown; i++) {
            const std::string argument = argv[i];
            if (const auto flag = switches.find(argument); flag != switches.end())
                *flag->second = true;
            else if (!argument.starts_with("--"))
                places.push_back(argument);
            else if (const auto value = values.find(argument); value != values.end() && ++i < argc)
                *value->second = argv[i];
            else
                isKnown = false;
        }
        if (places.empty() || places.size() > 3 || !isKnown)
            throw std::runtime_error(
                "usage: game <content folder> [folder for saved files [language, such as fr]] "
                "[--new] [--debug] [--scene <name, such as TourLists>] [--join <another one's folder>] "
                "[--servers <file of settings>] [--pack <folder for a data server's files>] "
                "[--height <of the pictured screen, 1440 to 2520>]");
        if (scene == DebugRoot::TAG) { // which is no screen, but lies over all of them
            isDebug = true;
            scene.clear();
        }
        content = places[0];
        saves = places.size() > 1 ? places[1] : saves;
        const auto& codes = languageISO639Codes;
        const auto code = places.size() > 2 ? std::find(codes.begin() + 1, codes.end(), places[2]) : codes.end();
        if (places.size() > 2 && code == codes.end())
            throw std::runtime_error("there is no language " + places[2]);
        if (code != codes.end())
            language = Language(code - codes.begin());
    }
};

/// Such as "fr_CA.UTF-8".
std::string LocaleOfMachine() {
    std::string locale;
    for (const char* const name : {"LANG", "LC_MESSAGES", "LC_ALL"})
        if (const char* const value = std::getenv(name); value && *value)
            locale = value;
    return locale;
}

/// Such as "fr-CA".
std::string CultureOfMachine() {
    std::string culture = LocaleOfMachine();
    culture.erase(std::min(culture.find_first_of(".@"), culture.size()));
    std::ranges::replace(culture, '_', '-');
    return culture;
}

/// Such as "CAD". Empty where the machine has none.
std::string CurrencyOfMachine() {
    std::string currency;
    Guard("currency", [&] {
        const std::locale machine("");
        currency = std::use_facet<std::moneypunct<char, true>>(machine).curr_symbol().substr(0, 3);
    });
    return currency;
}

/// Others must not learn the machine's own id from it.
std::string IdOfMachine() {
    constexpr std::size_t DIGITS = 16;
    return Sha1Text("game " + Content("/etc").Read("machine-id")).substr(0, DIGITS);
}

/// English where the game doesn't speak it.
Language LanguageOfMachine() {
    const std::string locale = LocaleOfMachine();
    const auto& codes = languageISO639Codes;
    const auto code = std::find(codes.begin() + 1, codes.end(), locale.substr(0, locale.find_first_of("_.@")));
    return code == codes.end() ? Language::English : Language(code - codes.begin());
}

/// As it is today: clocks that are changed meanwhile count from the next start on.
TimeZone TimeZoneOfMachine() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    constexpr int MINUTE = 60;
    return {local.tm_zone, local.tm_zone, int(local.tm_gmtoff / MINUTE), {}, {}};
}

/// A folder without an account gets that of a player who has come far, unless he wants to be new. True when it did.
bool SignIn(Application& application, Servers* servers, bool isNew) {
    Saved::UserData& account = UserDataRoot::Instance()->localSaveData->userData;
    Answer read;
    account.Load(read.Hand());
    while (read.KeepWaiting())
        application.Step(0);
    const bool isKnown = account.IsCreateUser();
    if (isKnown && servers)
        servers->Resume(account.Uid());
    if (isKnown || isNew)
        return false;
    const std::int64_t uid = servers ? Servers::UID : Servers::FRIEND;
    account.UpdateGuidAndKey("0000000" + std::to_string(uid) + "-0000-0000-0000-000000000000", "");
    account.UpdateUid(uid);
    return true;
}

std::string ReadFile(const std::filesystem::path& path) {
    return Content(path.parent_path()).Read(path.filename().string());
}

void Start(Application& application, const ServerAddresses& addresses, Servers* servers, const Arguments& arguments) {
    const std::string scene = arguments.scene;
    if (!scene.empty() && !application.GetScenes().HasFile(scene))
        throw std::runtime_error("there is no scene " + scene);
    Startup::Initialize();
    application.Step(0);
    if (arguments.servers.empty())
        addresses.Use();
    else
        JsonReader().Read(Json::Parse(ReadFile(arguments.servers)), *NetworkConfig::Instance());
    Language language = arguments.language;
    if (SignIn(application, servers, arguments.isNew) && language == Language::None)
        language = LanguageOfMachine();
    const Callback begin = Free([scene, language] {
        auto& start = dynamic_cast<InitialLoad&>(*ActiveScene());
        start.nextTag = scene.empty() ? start.nextTag : scene;
        start.wantedLanguage = language;
    });
    ChangeTo(InitialLoad::TAG, begin);
    if (arguments.isDebug)
        DebugRoot::Switch();
}

/// What the engine logs on this thread is also kept for the game's log files. Before anything else runs.
void KeepLogs() {
    const LogSink print = SetLogSink({});
    SetLogSink([print, thread = std::this_thread::get_id()](const std::string& line) {
        print(line);
        if (std::this_thread::get_id() == thread && QvLogManager::IsExist())
            QvLogManager::Instance()->AddLog(line);
    });
}

/// A device with the app.
struct Client {
    Client(const Content& content, const Arguments& arguments)
        : application(GameTypes(), StandIn::Bundles(content).AppContent()) {
        Device& device = application.GetDevice();
        std::filesystem::create_directories(arguments.saves);
        device.dataFolder = std::filesystem::absolute(arguments.saves);
        device.clock.timeZone = TimeZoneOfMachine();
        device.culture = CultureOfMachine();
        device.currency = CurrencyOfMachine();
        Guard("device id", [&] { device.id = IdOfMachine(); });
        device.gyroscope.isThere = false; // so that the finger moves what a tilt would
        device.screen.size = Window::ScreenOf({1080, std::stof(arguments.height)});
        device.memoryMegabytes = int(sysconf(_SC_PHYS_PAGES) * (sysconf(_SC_PAGESIZE) / 1024) / 1024);
        if (arguments.isDebug)
            Quillet::Runtime::Logger::AddAppender(
                std::make_shared<EngineLogAppenderWithFile>(device.dataFolder / "connections.txt", device.mediaIndex));
    }

    Application application;
};

void Play(Application& application) {
    using Clock = std::chrono::steady_clock;
    Window window("Game", application.GetRenderer());
    application.GetSound().OpenDevice();
    application.GetScenes().unpacksPicturesFirst = true;
    Clock::time_point last = Clock::now();
    while (!window.IsClosed() && !application.GetDevice().wantsToQuit) {
        window.TakeInput(application);
        const Clock::time_point now = Clock::now();
        const std::chrono::duration<double> passed = now - std::exchange(last, now);
        if (!window.IsAway())
            application.Step(passed.count());
        window.Show();
        std::this_thread::sleep_until(now +
                                      std::chrono::microseconds(1'000'000 / application.GetDevice().targetFrameRate));
    }
    application.Pause(true); // as on a phone, where an app is put aside before it is closed
}

/// A new player's first day, on a device of its own.
void MeetNewPlayer(const Content& content, const ServerAddresses& addresses, Servers& servers, Arguments arguments,
                   TourAlbum& album) {
    arguments.isNew = true;
    arguments.language = arguments.language == Language::None ? LanguageOfMachine() : arguments.language;
    arguments.saves += "/new-player";
    Client client(content, arguments);
    Start(client.application, addresses, &servers, arguments);
    PictureTour(client.application, album).Enter();
}

/// The whole game, or the scene that is wanted.
void TakePictures(const Content& content, const ServerAddresses& addresses, Servers* servers,
                  const Arguments& arguments) {
    TourAlbum album("pictures");
    if (servers && arguments.scene.empty() && !arguments.isNew)
        MeetNewPlayer(content, addresses, *servers, arguments, album);
    Client client(content, arguments);
    PictureTour tour(client.application, album);
    Start(client.application, addresses, servers, arguments);
    if (!arguments.scene.empty()) {
        tour.Show(arguments.scene);
        return;
    }
    std::optional<RareDays> days;
    if (servers && !arguments.isNew) {
        days.emplace(tour, servers->game.world, servers->data, UserDataRoot::Instance()->localSaveData->userData.Uid());
        days->Begin();
    }
    tour.Enter();
    tour.PlayStory();
    if (days)
        days->LiveThrough();
    tour.Explore(Home::TAG);
    tour.Explore(DebugTop::TAG);
    for (const std::string& scene : album.Missing(arguments.content))
        std::printf("There is no picture of %s\n", scene.c_str());
}

}

int main(int argc, char** argv) {
    try {
        KeepLogs();
        Arguments arguments(argc, argv);
        const Content content = GameContent(arguments.content);
        if (!arguments.packed.empty()) {
            StandIn::DataServer().WriteAll(content, arguments.packed);
            return EXIT_SUCCESS;
        }
        if (!Window::CanOpen() && arguments.scene.empty()) {
            arguments.saves += "/walk"; // which begins alike each time, and spares what was played
            std::filesystem::remove_all(arguments.saves);
        }
        std::filesystem::create_directories(arguments.saves);
        std::unique_ptr<Servers> servers;
        ServerAddresses addresses;
        if (!arguments.servers.empty()) {
            arguments.isNew = true; // nobody is known there
        } else if (arguments.joined.empty()) {
            servers = std::make_unique<Servers>(arguments.saves);
            servers->game.Serve(servers->data, content);
            addresses = {servers->data.Address(), servers->game.login.Port()};
            std::ofstream(std::filesystem::path(arguments.saves) / ADDRESSES) << ToJsonText(addresses);
        } else {
            addresses = FromJsonText<ServerAddresses>(Content(arguments.joined).Read(ADDRESSES));
        }
        if (!Window::CanOpen()) {
            TakePictures(content, addresses, servers.get(), arguments);
            return EXIT_SUCCESS;
        }
        Client client(content, arguments);
        Start(client.application, addresses, servers.get(), arguments);
        Play(client.application);
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
