#pragma once

#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/online/HonorItem.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/CommonGage.hpp"

namespace Zephyk::Api {
struct GetPlayerStatusResponse;
}

/// Who the player is, and what he has done so far.
class PlayerInfo : public SceneBase {
public:
    static constexpr const char* TAG = "PlayerInfo";

    Ref<NvCharacterIcon> Leader;
    Ref<TextExpansion> PlayerNameText, PlayerIdText, CurrentLv, MaxLv, CurrentExp, NextExp;
    Ref<CommonGage> Gage;
    Ref<ButtonExpansion> nameButton, copyButton, assistButton, honorButton;
    Ref<TextExpansion> AssistPhrase;
    Ref<HonorItem> Honor;
    Ref<TextExpansion> LoginText, UnitText, EpisodeClearText, BattleCountText, WinCountText, BattleRankText,
        RatePointText;
    FIELDS_OF(SceneBase, Leader, PlayerNameText, nameButton, PlayerIdText, copyButton, CurrentLv, MaxLv, Gage,
              CurrentExp, NextExp, assistButton, AssistPhrase, honorButton, Honor, LoginText, UnitText,
              EpisodeClearText, BattleCountText, WinCountText, BattleRankText, RatePointText)
    OPERATIONS(OnNameInput, OnIdCopy, OnAssist, OnHonor)

    Routine Load() override;
    void SceneActive(bool isActive, bool isAdditube) override;
    void OnNameInput();
    void OnIdCopy();
    void OnAssist();
    void OnHonor();

private:
    void SetupStatus(const Zephyk::Api::GetPlayerStatusResponse& status);
    void SetupLv();
    void ShowChoices();
    Routine NameInputProc();
};
