#pragma once

#include "battle/BattleSetting.hpp"
#include "engine/core/Routine.hpp"
#include "scenes/startup/Tips.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

class BattleManager;

/// Builds the battle while the player reads tips: each tap shows another one.
class BeforeBattleLoad : public SceneBase {
public:
    static constexpr const char* TAG = "BeforeBattleLoad";

    Ref<TextExpansion> tipsTitle, tipsText, commonProgressText;
    Ref<CommonGage> commonGage;
    Ref<ButtonExpansion> touch; // the whole screen
    FIELDS_OF(SceneBase, tipsTitle, tipsText, commonProgressText, commonGage, touch)
    OPERATIONS(ShowTip)

    /// From the opener: the battle that begins. What he wants to do after it takes the place of its result.
    void Setup(BattleSetting setting, Callback afterwards = {}) {
        battleSetting = std::move(setting);
        transitionOnTerminateBattle = std::move(afterwards);
    }
    void BeforeLoad(Callback loadEvent) override;
    void DoneStart() override;

    void ShowTip() { tips.ShowNext(*tipsTitle, *tipsText); }

private:
    Routine LoadProc();

    BattleSetting battleSetting;
    Callback transitionOnTerminateBattle;
    Tips tips{Tips::Screen::Battle};
};
