#pragma once

#include "protocol/api/StatusCode.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// Another player, as all lists show him.
class PlayerCard : public Component {
public:
    Ref<NvCharacterIcon> unitIcon;
    Ref<TextExpansion> nameText, levelText;
    FIELDS(unitIcon, nameText, levelText)

    /// Takes any record that tells of a player.
    template <class Info>
    void Show(const Info& player) {
        Show(player.playerName.Text(), player.zlv, player.characterId, player.charaLevel, player.charaRank);
    }

private:
    void Show(const std::string& name, std::int32_t level, std::int32_t characterId, std::int32_t characterLevel,
              std::int32_t characterRank);
};

/// A screen with a long ranking, which comes page by page: behind its last place is a button for the next page.
class RankingScene : public SceneBase {
public:
    Ref<IconScrollList> rankingList;
    Ref<TextExpansion> noneText; // says that nobody is there
    FIELDS_OF(SceneBase, rankingList, noneText)

    virtual void ShowPlace(class RankingRow& row, std::size_t index) = 0;
    virtual void OnPlace(std::size_t index) = 0;
    virtual std::size_t PlaceCount() const = 0;
    virtual bool HasNextPage() const = 0;
    void OnNextPage();

protected:
    virtual Routine FetchPage() = 0;
    /// The one that is shown now.
    virtual IconScrollList& List() const { return *rankingList; }
    void ShowRanking(bool isPositionReset = true);

private:
    Routine NextPageProc();
};

/// A place in a ranking, or the button for more of them.
class RankingRow : public IconBase {
public:
    Ref<ButtonExpansion> button, nextButton;
    Ref<Image> rankingImage; // a medal for each of the first three, a plate for the others
    Ref<TextExpansion> rankingText, scoreText;
    Maybe<PlayerCard> player;
    Maybe<OnlineBattleRankIcon> rankIcon; // of rated battles only
    std::vector<std::string> placeSprites;
    FIELDS_OF(IconBase, button, nextButton, rankingImage, rankingText, player, rankIcon, scoreText, placeSprites)
    OPERATIONS(OnButton, OnNextButton)

    void UpdateItem(int index) override;
    void ShowPlace(std::int32_t place);
    /// The player's own place stands out.
    void SetOwn(bool isOwn) { button->image->sprite = isOwn ? "card-chosen" : "card"; }
    void OnButton();
    void OnNextButton();

private:
    int index = 0;
};
