// The client. In a window it is played; without a display it walks through the screens and leaves a picture of each.

#include "GameTypes.hpp"
#include "content/GameFiles.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/drawing/Window.hpp"
#include "engine/files/FolderLock.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/http/HttpClient.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/sound/Sound.hpp"
#include "engine/text/AddPart.hpp"
#include "engine/text/Font.hpp"
#include "program/Walk.hpp"
#include "review/ContentCheck.hpp"
#include "shell/platform/QvLogManager.hpp"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <thread>

namespace {

/// What the engine logs on this thread is also kept for the game's log files. Before anything else runs.
void KeepLogs() {
    const LogSink print = SetLogSink({});
    SetLogSink([print, thread = std::this_thread::get_id()](const std::string& line) {
        print(line);
        if (std::this_thread::get_id() == thread && QvLogManager::IsExist())
            QvLogManager::Instance()->AddLog(line);
    });
}

void PackGame(const std::string& source, const std::string& folder) {
    std::string mistakes;
    const auto keep = [&mistakes](const std::string& mistake) { AddPart(mistakes, "\n", mistake); };
    const auto make = [&] {
        const Finally restore([usual = SetLogSink(keep)] { SetLogSink(usual); });
        return GameContent(source, keep);
    };
    const Content content = make();
    CheckContent(content, mistakes);
    const GameFiles game = GameFiles::All(content);
    game.Write(folder);
    std::printf("version %d\n", game.version);
}

ServerSettings ReadSettings(const std::filesystem::path& path) {
    const std::optional<std::string> text = SafeFile(path).Read();
    if (!text)
        throw std::runtime_error("there is no file " + path.string());
    try {
        return ServerSettings(*text);
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(path.string() + ": " + error.what());
    }
}

/// Players are only told a code. Whoever sets the servers up reads here what is missing, and why.
void TellMissing(std::stop_token end, const ServerSettings& settings) {
    HttpClient client;
    for (const auto& [field, address] : settings.Files()) {
        const auto file = client.Get(address);
        while (!file->IsDone() && !end.stop_requested())
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        if (file->IsDone() && !file->Error().empty())
            std::fprintf(stderr, "%s: no %s: %s\n", field.c_str(), address.c_str(), file->Reason().c_str());
    }
}

Hosts FindHosts(const Content& content, const Arguments& arguments) {
    if (!arguments.servers.empty())
        return {.settings = ReadSettings(arguments.servers), .local = nullptr};
    if (!arguments.joined.empty())
        return {ReadSettings(LocalServers::SettingsIn(arguments.joined)), nullptr, LocalServers::FRIEND};
    const auto servers = std::make_shared<LocalServers>(content, arguments.saves);
    return {ReadSettings(LocalServers::SettingsIn(arguments.saves)), servers, LocalServers::SAMPLE};
}

void Play(Client& client, const Content& content) {
    using Clock = std::chrono::steady_clock;
    Application& application = client.application;
    Window window("Zephyk", application.GetRenderer());
    Window::SetIcon(content.Read("pictures/window.png"));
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
        client.machine.Serve();
        std::this_thread::sleep_until(now +
                                      std::chrono::microseconds(1'000'000 / application.GetDevice().targetFrameRate));
    }
    application.Pause(true); // as on a phone, where an app is put aside before it is closed
}

}

int main(int argc, char** argv) {
    try {
        KeepLogs();
        Arguments arguments(argc, argv);
        if (!arguments.packed.empty()) {
            PackGame(arguments.content, arguments.packed);
            return EXIT_SUCCESS;
        }
        const Content content = GameContent(arguments.content);
        (void)Font::Of(FontScript::Japanese); // without it there is no word in the game that could tell of it
        const bool isWalk = !Window::CanOpen() && arguments.scene.empty();
        if (isWalk)
            arguments.saves += "/walk"; // which begins alike each time, and spares what was played
        if (!arguments.servers.empty()) // nobody there knows the accounts of others
            arguments.saves += "/" + ReadSettings(arguments.servers).LoginServer();
        const FolderLock folder(arguments.saves); // two games would write over each other's files
        if (isWalk)
            for (const auto& entry : std::filesystem::directory_iterator(arguments.saves))
                std::filesystem::remove_all(entry);
        const Hosts hosts = FindHosts(content, arguments);
        std::jthread check;
        if (!arguments.servers.empty())
            check = std::jthread(TellMissing, hosts.settings);
        if (!Window::CanOpen()) {
            TakePictures(content, hosts, arguments);
            return EXIT_SUCCESS;
        }
        Client client(content, arguments);
        client.Begin(hosts, arguments);
        Play(client, content);
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
