#pragma once

#include "engine/core/Component.hpp"
#include "engine/records/Records.hpp"
#include "rules/battle/Stats.hpp"
#include "rules/events/RankEventPointInfo.hpp"

struct FoughtBattle;

/// What a side did in a battle that developers started.
struct BattleResultData {
    Stats::Manager statsManager;
    RankEventPointInfo rankEventPointInfo;
};

/// What the developers' screens know from one visit to the next. Settings also outlast the run.
class DeveloperState : public Component {
public:
    static constexpr std::size_t BATTLE_RECORD_LOG_SAVE_NUM = 5;
    using BattleLog = std::vector<BattleResultData>; // the newest first

    FIELDS()

    static DeveloperState& Instance();

    void Awake() override;

    /// Nothing when there is none, or when it can't be read any more.
    template <class T>
    std::optional<T> Restore(const std::string& key) const {
        const auto found = settings.find(key);
        if (found == settings.end())
            return std::nullopt;
        try {
            return FromJsonText<T>(found->second);
        } catch (const std::exception&) { // written by an older build
            return std::nullopt;
        }
    }
    template <class T>
    void Store(const std::string& key, const T& record) {
        settings[key] = JsonWriter().Write(record).ToString();
        Write();
    }
    void Delete(const std::string& key);

    /// Both sides of a battle that has just ended.
    void AddBattleRecordLogData(const FoughtBattle& battle);
    const BattleLog& PlayerBattleResultData() const { return player; }
    const BattleLog& EnemyBattleResultData() const { return enemy; }

private:
    void Write() const;

    std::map<std::string, std::string> settings;
    BattleLog player, enemy;
};
