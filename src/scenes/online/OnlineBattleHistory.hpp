#pragma once

#include "protocol/messages/online/HistoryMessages.hpp"
#include "scenes/online/RankingScene.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

/// A battle that the player has fought: against whom, how it ended, and what that did to his points.
class OnlineBattleHistoryItem : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<PlayerCard> player;
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<TextExpansion> typeText, dateText, rpText;
    Ref<WordImage> resultImage;
    FIELDS_OF(IconBase, button, player, rankIcon, typeText, dateText, resultImage, rpText)

    void Setup(const Zephyk::Api::OnlineBattleHistory& battle);
};

/// The player's latest battles against others.
class OnlineBattleHistory : public SceneBase, public ComesAgain {
public:
    static constexpr const char* TAG = "OnlineBattleHistory";
    enum class Tab { All, Online, Friend };

    Ref<TabButtonGroup> tabButton;
    Ref<IconScrollList> list;
    Ref<GameObject> noneObject;
    FIELDS_OF(SceneBase, tabButton, noneObject, list)
    OPERATIONS(OnTabButtonPressed)

    Routine Load() override;
    /// At the battle that he has looked at.
    Callback Again() const override;
    void OnTabButtonPressed(int index);

private:
    Tab tab = Tab::All;
    std::int64_t lastBattleId = -1;                        // that he looks at
    std::vector<Zephyk::Api::OnlineBattleHistory> battles; // the latest first
};
