#pragma once

#include "devtools/CheckedBattle.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A battle is loaded again and again, to see how that goes and how long it takes. It is the one of the battle checker,
/// or one of the story.
class AssetLoadProfile : public SceneBase {
public:
    static constexpr const char* TAG = "AssetLoadProfile";
    static constexpr float continuousLoadStartTime = 2; // seconds

    Ref<Dropdown> backgroundSelect, storySelect;
    Ref<TextExpansion> playerPartyText, enemyPartyText, stageText, completeText, continuousNoticeText;
    Ref<Toggle> continuousToggle;
    FIELDS_OF(SceneBase, backgroundSelect, storySelect, playerPartyText, enemyPartyText, stageText, completeText,
              continuousNoticeText, continuousToggle)
    OPERATIONS(OnBackgroundValueChanged, OnStoryValueChanged, OnContinuousToggleChanged, OnLoadStart,
               OnTutorialModeLoadStart, StopWatchLoad, ClearAssetBundle, SceneReset, CacheClear)

    void SetUpScene() override;
    void DoneStart() override;

    void OnBackgroundValueChanged(int option);
    void OnStoryValueChanged(int option);
    void OnContinuousToggleChanged(bool isOn);
    void OnLoadStart();
    void OnTutorialModeLoadStart();
    /// Only fetches what the battle needs, and tells how long that took.
    void StopWatchLoad();
    void ClearAssetBundle();
    void SceneReset();
    void CacheClear();

private:
    void ShowSetting() const;
    std::string FindFault() const;
    void Start(BattleSetting::Mode mode, std::int32_t modeParam);
    BattleSetting MakeSetting() const;
    Routine StartProc();
    Routine ContinuousStartProc();
    Routine StopWatchProc();

    BattleCheck::CheckedBattle battleSetting;
    std::vector<std::int32_t> stages, stories; // by option
    RoutineHandle pendingStart, starting, watching;
};
