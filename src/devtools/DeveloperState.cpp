#include "devtools/DeveloperState.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/SafeFile.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

std::filesystem::path File() {
    const std::filesystem::path& folder = Application::Current().GetDevice().dataFolder;
    return folder.empty() ? folder : folder / "developer.json";
}

}

DeveloperState& DeveloperState::Instance() {
    GameObject& root = SceneRoot::Instance()->GetGameObject();
    DeveloperState* const present = root.Get<DeveloperState>();
    return present ? *present : root.Add<DeveloperState>();
}

void DeveloperState::Awake() {
    if (File().empty())
        return;
    try {
        if (const auto text = SafeFile(File()).Read())
            settings = FromJsonText<std::map<std::string, std::string>>(*text);
    } catch (const std::exception& error) {
        Log("developer", error.what());
    }
}

void DeveloperState::Delete(const std::string& key) {
    settings.erase(key);
    Write();
}

void DeveloperState::Write() const {
    if (File().empty())
        return;
    try {
        SafeFile(File()).Replace(ToJsonText(settings), false);
    } catch (const std::exception& error) { // the run goes on with what it knows
        Log("developer", error.what());
    }
}

void DeveloperState::AddBattleRecordLogData(const FoughtBattle& battle) {
    const auto add = [](BattleLog& log, const Stats::Manager* stats, const RankEventPointInfo& points) {
        log.insert(log.begin(), {stats ? *stats : Stats::Manager(), points});
        log.resize(std::min(log.size(), BATTLE_RECORD_LOG_SAVE_NUM));
    };
    add(player, battle.player, RankEventFunction::GetPointInfo(battle.setting.rankEventStagesData.get()));
    add(enemy, battle.opponent, {});
}
