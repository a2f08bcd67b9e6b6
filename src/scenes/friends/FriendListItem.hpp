#pragma once

#include "scenes/online/RankingScene.hpp"

/// A player who is a friend, or could become one.
class FriendListItem : public IconBase {
public:
    Ref<PlayerCard> player;
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<TextExpansion> rankValText, loginValText, friendButtonText;
    Ref<GameObject> newMark;
    Ref<ButtonExpansion> friendButton, noButton, yesButton;
    FIELDS_OF(IconBase, player, rankIcon, rankValText, loginValText, friendButton, friendButtonText, noButton,
              yesButton, newMark)

    /// Takes any record that tells of a player.
    template <class Info>
    void Show(const Info& info) {
        player->Show(info);
        ShowStanding(info.playerRank, info.lastAccess);
        if constexpr (requires { info.friendNewBadge; })
            newMark->SetActive(info.friendNewBadge != 0);
        else
            newMark->SetActive(false);
    }
    /// He has asked, and waits for an answer; else there is one button, which says what it does.
    void ShowButtons(bool isWaiting, const std::string& friendButtonId);

private:
    void ShowStanding(std::int32_t rank, std::int64_t lastAccess);
};
