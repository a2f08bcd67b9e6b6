#pragma once

#include "devtools/DeveloperState.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// What the sides did in the last battles that developers started, one battle at a time.
class DebugBattleRecord : public SceneBase {
public:
    static constexpr const char* TAG = "DebugBattleRecord";
    enum class TeamType { Player, Enemy };
    enum class RecordViewType {
        BS_All,
        BS_Damage,
        BS_Occurred,
        BS_ConsumptionCosmo,
        RE_All,
        RE_Point,
        RE_Score,
        RE_Buff
    };

    Ref<TextExpansion> matchMessage, recordViewText;
    Ref<ButtonExpansion> previousMatchButton, nextMatchButton;
    Ref<Dropdown> teamSelect, DetailsSelect;
    FIELDS_OF(SceneBase, matchMessage, recordViewText, previousMatchButton, nextMatchButton, teamSelect, DetailsSelect)
    OPERATIONS(OnPreviousMatchRecord, OnNextMatchRecord, UpdateRecordLogView, Close)

    void SetUpScene() override;

    void OnPreviousMatchRecord() { Show(currentMatchIndex - 1); }
    void OnNextMatchRecord() { Show(currentMatchIndex + 1); }
    void UpdateRecordLogView() { Show(currentMatchIndex); }
    void Close() { SceneCloseAction(); }

    static std::string GetStatsLog(const Stats::Manager& stats, RecordViewType type);
    static std::string GetRankEventPointLog(const RankEventPointInfo& points, RecordViewType type);

private:
    void Show(std::size_t match);

    DeveloperState::BattleLog player, enemy; // as they were when the screen was opened
    std::size_t currentMatchIndex = 0;       // 0 is the newest
};
