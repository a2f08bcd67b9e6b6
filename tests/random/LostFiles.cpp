// A device whose data server doesn't bring one kind of files as it should: at the first start of the game, at one with
// new data, and when the player reads the news. Whether that happens once or more often than the game tries by itself,
// he comes home. The next start finds nothing broken on the device.
//
//     lost-files [begins of the names of those kinds that are disturbed]...

#include "scenes/home/Home.hpp"
#include "scenes/news/InformationDetail.hpp"
#include "scenes/news/InformationList.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/protocol/LogLines.hpp"

#include <cstdio>
#include <cstdlib>

namespace {

using DataFault = StandIn::DataServer::Fault;
using Paths = std::map<std::string, std::vector<std::string>>; // by the kinds of files

const std::map<std::string, DataFault> FAULTS{
    {"missing", {.status = 404}}, {"refused", {.status = 503}},
    {"cut off", {.isCut = true}}, {"something else", {.body = "<html>Log in to this network</html>"}},
    {"empty", {.isEmpty = true}}, {"late", {.delay = std::chrono::milliseconds(100)}}};

std::string KindOf(const std::string& path) {
    const auto has = [&path](const char* part) { return path.find(part) != path.npos; };
    return has("/m/")     ? "tables"
           : has("/a/")   ? "bundles"
           : has("/img/") ? "news' pictures"
           : has("news/") ? "news"
                          : path;
}

/// Only who has no account yet is asked where he lives.
constexpr const char* REGION = "region.json";

/// Three visits of a new device, with servers of its own.
class LostFiles {
public:
    explicit LostFiles(std::string kind = "", DataFault fault = {}) : kind(std::move(kind)), fault(std::move(fault)) {}

    /// What goes wrong.
    std::string Play(const Paths& paths);
    const AllServers& Servers() const { return servers; }

private:
    static constexpr std::int64_t UID = 7;

    void Serve(bool isNew);
    void Disturb(const Paths& paths, int times);
    std::string Visit();

    AllServers servers;
    TemporaryFolder folder;
    const std::string kind;
    DataFault fault;
    std::vector<std::string> log; // of the last visit
};

std::string LostFiles::Play(const Paths& paths) {
    std::string faults;
    const auto note = [&faults](const std::string& when, const std::string& found) {
        faults += found.empty() ? "" : " " + when + ": " + found;
    };
    const int times = fault.times;
    for (const bool isNew : {false, true}) {
        Serve(isNew);
        Disturb(paths, times);
        note(isNew ? "new data" : "first start", Visit());
    }
    Disturb(paths, 0);
    note("afterwards", Visit());
    for (const std::string& line : log)
        note("afterwards logged", line);
    return faults;
}

void LostFiles::Serve(bool isNew) {
    Content content = GameContent(CONTENT_FOLDER);
    if (isNew)
        content.Add("master/DemoGroup/demo.json", R"([{"demo_id": 77}])");
    servers.game.Serve(servers.data, content);
}

void LostFiles::Disturb(const Paths& paths, int times) {
    fault.times = times;
    if (const auto disturbed = paths.find(kind); disturbed != paths.end())
        for (const std::string& path : disturbed->second)
            servers.data.SetFault(path, fault);
}

/// Home, to the news, and where pictures are fetched that the start doesn't need.
std::string LostFiles::Visit() {
    const bool isFirst = std::filesystem::is_empty(folder.Path());
    PlayedDevice device(servers, folder.Path());
    if (isFirst && kind != REGION)
        device.SignIn(servers, UID);
    device.Begin();
    const auto look = [&]() -> std::string {
        const auto is = [&device] {
            std::string words;
            for (const std::string& text : device.game.ShownTexts())
                words += " | " + text;
            return CurrentSceneTag() + words;
        };
        if (!device.PlayTo(Home::TAG))
            return "stuck at " + is();
        if (kind == REGION)
            return ""; // he is still led by the hand
        OpenDialog(InformationList::TAG);
        if (!device.Reaches(InformationList::TAG))
            return "no news, but " + is();
        const auto rows = PiledScene()->GetGameObject().GetInChildren<InfomationListNode>();
        if (!rows.empty())
            device.finger.Tap(rows.front()->button->GetGameObject());
        if (!rows.empty() && !device.Reaches(InformationDetail::TAG))
            return "no notice, but " + is();
        if (!device.PlayTo(Home::TAG))
            return "no way back from " + is();
        for (const std::string screen : {"CharacterSelect", "SoulBoostBoardScene", "GachaTop"}) {
            TapTo(screen);
            if (!device.PlayTo(screen))
                return "no " + screen + ", but " + is();
        }
        return "";
    };
    std::string found = look();
    log = device.game.Log();
    return found;
}

}

int main(int argc, char** argv) {
    LogLines::Listen(); // connections end all the time
    const std::vector<std::string> wanted(argv + 1, argv + argc);
    const auto isWanted = [&](const std::string& kind) {
        return wanted.empty() || std::ranges::any_of(wanted, [&](const auto& one) { return kind.starts_with(one); });
    };
    constexpr int TRIES = 4; // that the player doesn't know of
    Paths kinds{{REGION, {REGION}}};
    {
        LostFiles whole;
        if (const std::string found = whole.Play({}); !found.empty())
            std::printf("without any fault:%s\n", found.c_str());
        for (const std::string& path : whole.Servers().data.Asked())
            kinds[KindOf(path)].push_back(path);
    }
    bool isRight = true;
    for (const auto& [kind, paths] : kinds)
        for (const auto& [name, fault] : FAULTS)
            for (const int times : {1, TRIES + 1}) {
                if (!isWanted(kind))
                    continue;
                DataFault order = fault;
                order.times = times;
                const std::string found = LostFiles(kind, order).Play(kinds);
                std::printf("%s (%zu) %s, %d times:%s\n", kind.c_str(), paths.size(), name.c_str(), times,
                            found.empty() ? " all is well" : found.c_str());
                std::fflush(stdout);
                isRight = isRight && found.empty();
            }
    return isRight ? EXIT_SUCCESS : EXIT_FAILURE;
}
