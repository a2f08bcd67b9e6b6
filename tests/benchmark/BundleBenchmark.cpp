// What bundles cost beside the plain work: 1,000 small ones from loopback beside libcurl, and ones that lie on the
// device beside reading and inflating them. And how long a frame is held up that shows a picture for the first time,
// which a worker has unpacked; the aim is 4 ms.

#include "assets/bundles/AssetBundleManager.hpp"
#include "content/Bundles.hpp"
#include "engine/assets/Archive.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/GraphicsDevice.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/files/SafeFile.hpp"
#include "standin/data/DataServer.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <benchmark/benchmark.h>
#include <curl/curl.h>

#include <fstream>

namespace {

constexpr int COUNT = 1000;

TypeTable Types() {
    TypeTable types;
    types.AddData<AssetBundleCatalog>();
    return types;
}

/// As many bundles, each with a text of this size that packs to about a third.
Content Written(int count, std::size_t size) {
    Content content;
    std::string list = "{";
    for (int i = 0; i < count; i++) {
        const std::string name = std::to_string(i);
        std::string text;
        for (unsigned number = unsigned(i); text.size() < size; number = number * 1664525 + 1013904223)
            text += std::to_string(number) + " ";
        content.Add("texts-" + name, text);
        list += (i > 0 ? "," : "") + ('"' + name) + R"(": {"files": ["texts-)" + name + R"("]})";
    }
    content.Add("bundles.json", list + "}");
    return content;
}

struct World {
    World(int count, std::size_t size) {
        for (const auto& [name, bytes] : Bundles(Written(count, size)).Files(1)) {
            server.SetFile("v/a/" + name, bytes);
            names.push_back(name);
        }
    }

    StandIn::DataServer server;
    std::vector<std::string> names;
};

struct Client {
    Client(const World& world, const std::filesystem::path& folder) {
        engine.GetApplication().GetDevice().dataFolder = folder;
        manager.SetBaseURL(world.server.Address() + "v/a/");
        manager.LoadRootManifest({});
        Wait([this] { return manager.Catalog() != nullptr; });
    }

    void Wait(const std::function<bool()>& isReached) {
        while (!isReached()) // downloads would run into their time-out if time went on without them
            engine.GetApplication().Step(Pending::WaitForAll({}) ? 0.001 : 0);
    }

    void LoadAll(int count) {
        std::vector<AssetBundleManager::Handle> bundles;
        for (int i = 0; i < count; i++)
            bundles.push_back(manager.LoadAssetBundle(std::to_string(i)));
        Wait([this] { return manager.WaitingCount() == 0; });
        if (!std::ranges::all_of(bundles, [](const auto& bundle) { return bundle->Assets() != nullptr; }))
            std::abort();
    }

    TestEngine engine{Types(), Content()};
    AssetBundleManager& manager = engine.AddObject("downloads").Add<AssetBundleManager>();
};

void Download(benchmark::State& state) {
    const World world(COUNT, 2000);
    for (auto _ : state) {
        state.PauseTiming();
        const TemporaryFolder folder;
        Client client(world, folder.Path());
        state.ResumeTiming();
        client.LoadAll(COUNT);
    }
}

std::size_t TakeBytes(const char* bytes, std::size_t, std::size_t size, void* body) {
    static_cast<std::string*>(body)->append(bytes, size);
    return size;
}

/// Two at a time too, each written to a file.
void PlainDownload(benchmark::State& state) {
    const World world(COUNT, 2000);
    for (auto _ : state) {
        const TemporaryFolder folder;
        const auto fetch = [&](std::size_t first) {
            CURL* const request = curl_easy_init();
            for (std::size_t i = first; i < world.names.size(); i += 2) {
                std::string body;
                curl_easy_setopt(request, CURLOPT_URL, (world.server.Address() + "v/a/" + world.names[i]).c_str());
                curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, &TakeBytes);
                curl_easy_setopt(request, CURLOPT_WRITEDATA, &body);
                curl_easy_perform(request);
                std::ofstream(folder.Path() / world.names[i], std::ios::binary) << body;
            }
            curl_easy_cleanup(request);
        };
        std::thread other(fetch, 1);
        fetch(0);
        other.join();
    }
}

constexpr int KEPT = 20;

void OpenKept(benchmark::State& state) {
    const World world(KEPT, std::size_t(state.range(0)));
    const TemporaryFolder folder;
    Client client(world, folder.Path());
    client.LoadAll(KEPT);
    for (auto _ : state) {
        client.manager.CleanAllAssetBundle();
        client.LoadAll(KEPT);
    }
}

void PlainOpenKept(benchmark::State& state) {
    const World world(KEPT, std::size_t(state.range(0)));
    const TemporaryFolder folder;
    Client(world, folder.Path()).LoadAll(KEPT);
    for (auto _ : state)
        for (const auto& file : std::filesystem::directory_iterator(folder.Path() / "bundles"))
            benchmark::DoNotOptimize(UnpackArchive(*SafeFile(file.path()).Read()));
}

/// The game's largest pictures, one by one.
void ShowPicture(benchmark::State& state, const char* name) {
    const std::string bytes = Content(CONTENT_FOLDER).Read(std::string("pictures/") + name);
    GraphicsDevice::Get();
    for (auto _ : state) {
        state.PauseTiming();
        auto texture = Texture::FromFile(bytes);
        state.ResumeTiming();
        benchmark::DoNotOptimize(texture->Id());
        state.PauseTiming();
        texture.reset();
        state.ResumeTiming();
    }
}

BENCHMARK_CAPTURE(ShowPicture, interface, "interface.png")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ShowPicture, cards, "cards.png")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ShowPicture, characters, "characters.png")->Unit(benchmark::kMillisecond);
BENCHMARK(Download)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(PlainDownload)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(OpenKept)->Arg(20'000)->Arg(1'000'000)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(PlainOpenKept)->Arg(20'000)->Arg(1'000'000)->Unit(benchmark::kMillisecond)->UseRealTime();

}

BENCHMARK_MAIN();
