// How long the design tables take to load, at ten times their size, beside the parser and zlib alone on the same bytes.

#include "data/master/MasterGroups.hpp"
#include "data/master/OriginalMasterData.hpp"
#include "engine/core/Content.hpp"
#include "engine/records/Json.hpp"
#include "engine/records/Tables.hpp"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <simdjson.h>
#include <zlib.h>

namespace {

struct File {
    std::string text, packed;
};

/// Each row ten times.
std::string Multiply(const std::string& text) {
    Json file = Json::Parse(text);
    JsonObject& tables = *file.As<JsonObject>()->Find("data_")->As<JsonObject>();
    for (const std::string& name : tables.Names()) {
        JsonArray& rows = *tables.Find(name)->As<JsonObject>()->Find("data_")->As<JsonArray>();
        const JsonArray once = rows;
        for (int i = 1; i < 10; i++)
            rows.insert(rows.end(), once.begin(), once.end());
    }
    return file.ToString();
}

const std::vector<File>& Files() {
    static const std::vector<File> files = [] {
        std::vector<File> made;
        for (const OriginalMasterData::GroupType& type : OriginalMasterData::GroupTypes()) {
            File file{Multiply(PackTables(Content(CONTENT_FOLDER).Read("master/" + type.file + ".json"))), {}};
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

void FindById(benchmark::State& state) {
    const std::size_t position = CommonGroup::POSITION;
    const OriginalMasterData::Group group = OriginalMasterData::GroupTypes()[position].read(Files()[position].text);
    const MasterTable<exp_master>& table = static_cast<const CommonGroup*>(group.get())->Table<exp_master>();
    std::int32_t id = 1;
    for (auto _ : state) {
        benchmark::DoNotOptimize(table.Find(id));
        id = (id * 31 + 7) % 2997 + 1;
    }
}
BENCHMARK(FindById);

}

BENCHMARK_MAIN();
