#include "battle/replay/BattleRecorder.hpp"

#include "assets/bundles/AssetBundleManager.hpp"
#include "battle/BattleManager.hpp"
#include "data/DataBaseRoot.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/Compression.hpp"
#include "engine/records/Records.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/downloads/MasterDataLoader.hpp"

#include <algorithm>

namespace {

constexpr const char* PREFIX = "replay_";

const std::filesystem::path& Folder() {
    return Application::Current().GetDevice().dataFolder;
}

}

Ref<BattleRecorder> BattleRecorder::For(ReplayMode mode) {
    return BattleManager::Instance()->battleSetting.replayInfo.mode == mode ? Instance() : Ref<BattleRecorder>();
}

void BattleRecorder::Begin(const BattleSetting& battle) {
    data = {};
    data.RecordSetting(battle);
    if (NetworkConfig::IsExist())
        data.version.binary = NetworkConfig::Instance()->appVersion;
    if (AssetBundleManager::IsExist()) {
        data.version.assetBundle = AssetBundleManager::Instance()->ContentsVersion();
        data.version.assetBundleHash = AssetBundleManager::Instance()->ContentsHash();
    }
    if (DataBaseRoot::IsExist())
        data.version.master = DataBaseRoot::Instance()->MasterData->loader->LocalVersion();
}

void BattleRecorder::AddInput(const Sequence::PhaseInput& input, std::int32_t turn, bool isPlayer) {
    std::vector<BattleRecord::PhaseInput>& inputs = (isPlayer ? data.playerInputs : data.enemyInputs).sequenceInputs;
    inputs.resize(std::max(inputs.size(), std::size_t(turn) - 1));
    inputs.push_back(
        {input.decidedTurn, input.commandPriority, {input.command}, input.decidePriority, input.judgmentGame});
}

ReservedInfo BattleRecorder::FindCommand(std::int32_t turn, bool isPlayer) const {
    const std::vector<BattleRecord::PhaseInput>& inputs = InputsOf(isPlayer).sequenceInputs;
    const auto found = std::ranges::find(inputs, turn, &BattleRecord::PhaseInput::decidedTurn);
    if (found == inputs.end())
        return ReservedInfo::Through(CommandThroughCause::Skip);
    return found->command;
}

void BattleRecorder::AddScores(std::int32_t player, std::int32_t enemy) {
    data.playerInputs.judgmentScores.push_back(player);
    data.enemyInputs.judgmentScores.push_back(enemy);
}

std::int32_t BattleRecorder::FindScore(std::size_t game, bool isPlayer) const {
    const std::vector<std::int32_t>& scores = InputsOf(isPlayer).judgmentScores;
    return game <= scores.size() ? scores[game - 1] : 0;
}

void BattleRecorder::End(std::int32_t result) {
    data.result = result;
    Save();
}

std::vector<std::string> BattleRecorder::GetReplayFileList() {
    std::vector<std::string> names;
    std::error_code fault; // a device without such a folder has none
    for (const auto& file : std::filesystem::directory_iterator(Folder(), fault))
        if (const std::string name = file.path().filename(); file.is_regular_file() && name.starts_with(PREFIX))
            names.push_back(name);
    std::ranges::sort(names);
    return names;
}

void BattleRecorder::Save() const {
    std::filesystem::path path;
    for (int number = 1; path.empty() || SafeFile(path).Exists(); number++)
        path = Folder() / (PREFIX + Format("{0:0000}", {number}));
    SafeFile(path).Replace(JsonWriter().Write(data).ToString());
    Application::Current().GetDevice().mediaIndex->ScanFile(path);
}

bool BattleRecorder::Load(const std::string& name) {
    return Guard("replay " + name, [&] {
        const std::optional<std::string> text = SafeFile(Folder() / std::filesystem::path(name).filename()).Read();
        if (!text)
            throw std::runtime_error("Replay File Not Found.");
        Read(*text);
    });
}

void BattleRecorder::Read(const std::string& text) {
    BattleRecord read;
    JsonReader().Read(Json::Parse(text), read);
    data = std::move(read);
}

std::string BattleRecorder::GetBinary() const {
    return Deflate(JsonWriter().Write(data).ToString());
}

bool BattleRecorder::LoadBinary(const std::string& binary) {
    return Guard("a packed replay", [&] {
        const std::optional<std::string> text = Inflate(binary);
        if (!text)
            throw std::runtime_error("it is damaged");
        Read(*text);
    });
}
