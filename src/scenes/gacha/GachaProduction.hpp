#pragma once

#include "protocol/messages/shop/GashaMessages.hpp"
#include "rules/gacha/DrawnCharacter.hpp"
#include "scenes/characters/CharacterCard.hpp"
#include "scenes/gacha/GachaProductionManager.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

/// Shows what a draw has brought: a film in which the player spins the weathervane, then one card after the other.
class GachaProduction : public SceneBase {
public:
    static constexpr const char* TAG = "GachaProduction";

    Ref<GachaProductionManager> manager;
    Ref<CanvasGroup> cardTop;                // holds the illustrations, and all that is said of them
    std::array<Ref<CharacterCard>, 2> cards; // who is there, and who gets ready to come; they take turns
    Ref<Image> frame, shine;                 // the rarity's; what is left of the light in which the character came
    Ref<TextExpansion> nameText;
    Ref<WordImage> rarity;
    Ref<GameObject> newMark, boostIconObj, tapButton; // somebody new; worth more in an event
    Ref<GameObject> effect;                           // around the rarest characters
    Ref<ButtonExpansion> skipButton;
    FIELDS_OF(SceneBase, manager, cardTop, cards, frame, shine, nameText, rarity, newMark, boostIconObj, tapButton,
              effect, skipButton)
    OPERATIONS(OnSkip)

    /// While the player still chooses, so that the first film doesn't keep him waiting. He sees nothing of it.
    static Routine FetchProc();
    /// From wherever the player has drawn.
    static Routine ShowProc(std::int32_t seriesId, Zephyk::Api::ExecuteGashaResponse response, bool isFirstDraw);

    Routine Load() override;
    void Dispose() override;

    /// First the film, then all the cards that are left.
    void OnSkip();

protected:
    void DoneStart() override;

private:
    Routine ComeProc(std::size_t index);
    Routine PlayingProc();
    Routine CardProc(std::size_t index);
    const Ref<CharacterCard>& CardOf(std::size_t index) const { return cards[index % cards.size()]; }
    Routine ShowSkipProc();
    void SetFrameActive(bool isActive);
    void ShowWords(const DrawnCharacter& drawn);
    Routine ChangeNextScene();

    std::int32_t gashaSeriesId = 0;
    Zephyk::Api::ExecuteGashaResponse response;
    std::vector<DrawnCharacter> drawn;
    RoutineHandle coming; // of the next one
    std::vector<std::string> voices;
};
