// How long the design tables take to load, at ten times their size, beside the parser and zlib alone on the same bytes.

#include "content/WrittenTables.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/records/LocalSave.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/Json.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "support/engine/ContentFolder.hpp"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <simdjson.h>
#include <zlib.h>

namespace {

struct File {
    std::string text, packed;
};

std::int64_t rowCount = 0;

/// Each row ten times, with an id of its own.
std::string Multiply(const std::string& text) {
    Json file = Json::Parse(text);
    JsonObject& tables = *file.As<JsonObject>()->Find("data_")->As<JsonObject>();
    for (const std::string& name : tables.Names()) {
        JsonArray& rows = *tables.Find(name)->As<JsonObject>()->Find("data_")->As<JsonArray>();
        const JsonArray once = rows;
        for (int copy = 1; copy < 10; copy++)
            for (Json row : once) {
                JsonObject& columns = *row.As<JsonObject>();
                if (auto* const id = columns.Find(columns.Names()[0])->As<std::int64_t>())
                    *id += copy * 100'000;
                rows.push_back(std::move(row));
            }
        rowCount += std::int64_t(rows.size());
    }
    return file.ToString();
}

const std::vector<File>& Files() {
    static const std::vector<File> files = [] {
        std::vector<File> made;
        for (const OriginalMasterData::GroupType& type : OriginalMasterData::GroupTypes()) {
            File file{Multiply(WrittenTables(Content(CONTENT_FOLDER), type.file)), {}};
            uLongf size = compressBound(file.text.size());
            file.packed.resize(size);
            compress(reinterpret_cast<Bytef*>(file.packed.data()), &size,
                     reinterpret_cast<const Bytef*>(file.text.data()), file.text.size());
            file.packed.resize(size);
            made.push_back(std::move(file));
        }
        return made;
    }();
    return files;
}

void CountBytes(benchmark::State& state) {
    std::int64_t bytes = 0;
    for (const File& file : Files())
        bytes += std::int64_t(file.text.size());
    state.SetBytesProcessed(std::int64_t(state.iterations()) * bytes);
    state.counters["MB"] = double(bytes) / 1e6;
    state.counters["rows"] = double(rowCount);
}

void InflateAlone(benchmark::State& state) {
    for (auto _ : state)
        for (const File& file : Files()) {
            std::string text(file.text.size(), '\0');
            uLongf size = text.size();
            uncompress(reinterpret_cast<Bytef*>(text.data()), &size, reinterpret_cast<const Bytef*>(file.packed.data()),
                       file.packed.size());
            benchmark::DoNotOptimize(text);
        }
    CountBytes(state);
}
BENCHMARK(InflateAlone)->Unit(benchmark::kMillisecond);

void ParseAlone(benchmark::State& state) {
    for (auto _ : state)
        for (const File& file : Files()) {
            simdjson::dom::parser parser;
            benchmark::DoNotOptimize(parser.parse(file.text.data(), file.text.size()).error());
        }
    CountBytes(state);
}
BENCHMARK(ParseAlone)->Unit(benchmark::kMillisecond);

void Decode(benchmark::State& state) {
    for (auto _ : state)
        for (const File& file : Files())
            benchmark::DoNotOptimize(LocalSave::DecryptTextFromMemory(file.text));
    CountBytes(state);
}
BENCHMARK(Decode)->Unit(benchmark::kMillisecond);

void ReadAndIndex(benchmark::State& state) {
    for (auto _ : state)
        for (std::size_t i = 0; i < Files().size(); i++)
            benchmark::DoNotOptimize(OriginalMasterData::GroupTypes()[i].read(Files()[i].text));
    CountBytes(state);
    const std::size_t before = mallinfo2().uordblks;
    std::vector<OriginalMasterData::Group> groups;
    for (std::size_t i = 0; i < Files().size(); i++)
        groups.push_back(OriginalMasterData::GroupTypes()[i].read(Files()[i].text));
    state.counters["MB in memory"] = double(mallinfo2().uordblks - before) / 1e6;
}
BENCHMARK(ReadAndIndex)->Unit(benchmark::kMillisecond);

/// What the main thread pays when a group is loaded again.
void FreeLargestGroup(benchmark::State& state) {
    const auto largest = std::ranges::max_element(Files(), {}, [](const File& file) { return file.text.size(); });
    const auto position = std::size_t(largest - Files().begin());
    for (auto _ : state) {
        state.PauseTiming();
        OriginalMasterData::Group group = OriginalMasterData::GroupTypes()[position].read(largest->text);
        state.ResumeTiming();
        group.reset();
    }
    state.SetLabel(OriginalMasterData::GroupTypes()[position].file);
}
BENCHMARK(FreeLargestGroup)->Unit(benchmark::kMillisecond)->Iterations(100); // reading it takes most of the time

void FindById(benchmark::State& state) {
    Application application({}, {});
    GameObject& object = application.GetScenes().Persistent().Root().AddChild("data");
    MasterDataManager& manager = object.Add<MasterDataManager>();
    object.Add<DataBaseRoot>().MasterData = &manager;
    const std::size_t position = CommonGroup::POSITION;
    manager.original.Replace(position, OriginalMasterData::GroupTypes()[position].read(Files()[position].text));
    std::int32_t id = 1;
    for (auto _ : state) {
        benchmark::DoNotOptimize(exp_master::GetData(id));
        id = (id * 31 + 7) % 2997 + 1;
    }
}
BENCHMARK(FindById);

}

int main(int argc, char** argv) {
    Files(); // not while the first benchmark runs
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
