#pragma once

#include "protocol/messages/online/HistoryMessages.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/online/OnlineBattleHistory.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

/// Somebody who could have fought, and as the how manieth he was chosen.
class HistoryMember : public Component {
public:
    Ref<NvCharacterIcon> icon;
    Ref<GameObject> order; // hidden for who stayed outside
    Ref<TextExpansion> orderText;
    FIELDS(icon, order, orderText)

    void Setup(const Zephyk::Api::CharacterInfoMinimum& member);
};

/// A battle against another player, as both sides fought it. From here the player can befriend or report the other one.
class OnlineBattleHistoryInfo : public SceneBase {
public:
    static constexpr const char* TAG = "OnlineBattleHistoryInfo";

    Ref<WordImage> resultImage;
    Ref<TextExpansion> rpText, typeText, dateText, battleIdText, enemySubjectText, friendButtonText;
    Ref<HistoryMember> ownMember, enemyMember; // the others of each side are made from it
    Ref<ButtonExpansion> friendButton, alertButton;
    FIELDS_OF(SceneBase, resultImage, rpText, typeText, dateText, battleIdText, ownMember, enemySubjectText,
              enemyMember, friendButton, friendButtonText, alertButton)
    OPERATIONS(OnClickFriend, OnClickAlert)

    /// In the opener's onLoad.
    void Setup(const Zephyk::Api::OnlineBattleHistory& battle) { history = battle; }
    Routine Load() override;
    void OnClickFriend();
    void OnClickAlert() { Act(AlertProc()); }

private:
    void ShowFriend();
    Routine UnknownProc();
    Routine AlertProc();

    Zephyk::Api::OnlineBattleHistory history;
    Rows<HistoryMember> ownTeam, enemyTeam;
};
