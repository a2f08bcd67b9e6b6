#include "program/Client.hpp"

#include "GameTypes.hpp"
#include "content/Bundles.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "devtools/EngineLogAppender.hpp"
#include "devtools/overlay/DebugRoot.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Window.hpp"
#include "engine/loading/Scenes.hpp"
#include "protocol/api/API.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/startup/Startup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

Client::Client(const Content& content, const Arguments& arguments)
    : application(GameTypes(), Bundles(content).AppContent()) {
    Device& device = application.GetDevice();
    std::filesystem::create_directories(arguments.saves);
    device.dataFolder = std::filesystem::absolute(arguments.saves);
    device.screen.size = Window::ScreenOf({1080, float(arguments.height)});
    machine.hasNetwork = [] { return Zephyk::Api::API::Connection().HasRoute(); };
    if (arguments.isDebug) {
        using Quillet::Runtime::Logger;
        Logger::AddAppender(std::make_shared<Quillet::Runtime::ConsoleLogAppender>());
        Logger::AddAppender(
            std::make_shared<EngineLogAppenderWithFile>(device.dataFolder / "connections.txt", device.mediaIndex));
    }
}

/// A folder without an account gets that of the sample player, if there is one. True when it has. One whose account
/// can't be read stays as it is: the game asks the player.
bool Client::SignIn(const Hosts& hosts, bool isNew) {
    Saved::UserData& account = Saves().userData;
    InitialLoad::ForgetTrial();
    Answer read;
    account.Load(read.Hand());
    while (read.KeepWaiting())
        application.Step(0);
    if (account.IsCreateUser() && isNew)
        throw std::runtime_error("somebody plays in " + application.GetDevice().dataFolder.string() +
                                 " already: a new player needs another folder");
    if (account.IsCreateUser() && hosts.local)
        hosts.local->Resume(account.Uid());
    if (!account.MayCreateUser() || isNew || hosts.sample == 0)
        return false;
    account.UpdateGuidAndKey("0000000" + std::to_string(hosts.sample) + "-0000-0000-0000-000000000000", "");
    account.UpdateUid(hosts.sample);
    return true;
}

void Client::Begin(const Hosts& hosts, const Arguments& arguments) {
    const std::string scene = arguments.scene;
    if (!scene.empty() && !application.GetScenes().HasFile(scene))
        throw std::runtime_error("there is no scene " + scene);
    Startup::Initialize();
    application.Step(0);
    hosts.settings.Use();
    Language language = arguments.language;
    if (SignIn(hosts, arguments.isNew) && language == Language::None) // a new player is asked
        language = LanguageExtension::OfCulture(Machine::Culture());
    const Callback begin = Free([scene, language] {
        auto& start = dynamic_cast<InitialLoad&>(*ActiveScene());
        start.nextTag = scene.empty() ? start.nextTag : scene;
        start.wantedLanguage = language;
    });
    SceneRoot::Instance()->StartCoroutine(GoTo(InitialLoad::TAG, begin));
    if (arguments.isDebug)
        DebugRoot::Switch();
}
