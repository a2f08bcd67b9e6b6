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
    Ref<CanvasGroup> cardTop; // holds the illustration, and all that is said of it
    Ref<CharacterCard> card;
    Ref<Image> frame, shine; // the rarity's; what is left of the light in which the character came
    Ref<TextExpansion> nameText;
    Ref<WordImage> rarity;
    Ref<GameObject> newMark, boostIconObj, tapButton; // somebody new; worth more in an event
    Ref<ButtonExpansion> skipButton;
    FIELDS_OF(SceneBase, manager, cardTop, card, frame, shine, nameText, rarity, newMark, boostIconObj, tapButton,
              skipButton)
    OPERATIONS(OnSkip)

    /// In the opener's onLoad.
    void Setup(std::int32_t seriesId, const Zephyk::Api::ExecuteGashaResponse& drawn);
    using SceneBase::Setting;

    Routine Load() override;
    void Dispose() override;

    /// First the film, then all the cards that are left.
    void OnSkip();

protected:
    void DoneStart() override;

private:
    Routine PlayingProc();
    Routine CardProc(DrawnCharacter drawn);
    Routine ShowSkipProc();
    void ShowWords(const DrawnCharacter& drawn);
    Routine ChangeNextScene();

    std::int32_t gashaSeriesId = 0;
    Zephyk::Api::ExecuteGashaResponse response;
    std::vector<DrawnCharacter> cards;
    std::vector<std::string> voices;
};
