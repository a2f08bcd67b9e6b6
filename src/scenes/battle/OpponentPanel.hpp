#pragma once

#include "rules/battle/TeamInfo.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"

/// Who somebody is, and how he stands in rated battles.
struct RatedStanding {
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<TextExpansion> nameText, rankingText, ratingPointText;
    FIELDS(rankIcon, nameText, rankingText, ratingPointText)

    void Show(const TeamInfo& team) const;
};

/// The other side of the screen where the player chooses his three: for whom an opponent is looked for and since when,
/// then who leads the opponent's party, and then all of it.
class OpponentPanel : public Component {
public:
    Ref<GameObject> search, leader, team; // one of them is shown
    RatedStanding player, enemy;
    Ref<TextExpansion> searchTimeText;
    Ref<Animator> pulse;
    Ref<Image> leaderPicture, leaderName; // the latter lies under his name
    Ref<TextExpansion> leaderNameText;
    std::vector<Ref<NvCharacterIcon>> members; // six
    Ref<TextExpansion> totalPowerText;
    std::array<Ref<TextExpansion>, 3> cosmoTexts;
    Ref<GameObject> preparing, ready; // what he does
    FIELDS(search, leader, team, player, enemy, searchTimeText, pulse, leaderPicture, leaderName, leaderNameText,
           members, totalPowerText, cosmoTexts, preparing, ready)

    void HideAll();
    /// Until somebody is found, which stops it.
    Routine SearchProc(TeamInfo ownTeam);
    /// Until he has been seen.
    Routine MeetProc(TeamInfo enemyTeam);
    void ShowReady(bool isReady);

private:
    void ShowLeader(const TeamInfo& enemyTeam);
    void ShowTeam(const TeamInfo& enemyTeam);
};
