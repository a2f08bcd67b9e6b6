#pragma once

#include "protocol/messages/online/HistoryMessages.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Another player, as a ranking shows him: how he stands in that season, and his party. Without a Setup it is the
/// player himself.
class OnlinePlayerBattleStatus : public SceneBase {
public:
    static constexpr const char* TAG = "OnlinePlayerBattleStatus";

    Ref<TextExpansion> nameText, levelText, loginText, rankText, rpText, friendButtonText;
    Ref<OnlineBattleRankIcon> rankIcon;
    std::array<Ref<TextExpansion>, 3> cosmoTexts;
    Ref<NvCharacterIcon> iconItem; // the party's are made from it
    Ref<ButtonExpansion> equipButton, friendButton;
    FIELDS_OF(SceneBase, nameText, levelText, loginText, rankIcon, rankText, rpText, cosmoTexts, iconItem, equipButton,
              friendButton, friendButtonText)
    OPERATIONS(OnClickEquip, OnClickFriend)

    /// In the opener's onLoad.
    void Setup(std::int32_t newSeasonId, std::int64_t newUserId);
    Routine Load() override;
    void OnClickEquip();
    void OnClickFriend();

protected:
    void DoneEnd() override;

private:
    void ShowParty();

    std::int32_t seasonId = 1;
    std::int64_t userId = 0;
    Zephyk::Api::GetPlayerBattleStatusResponse response;
    Rows<NvCharacterIcon> icons;
};
