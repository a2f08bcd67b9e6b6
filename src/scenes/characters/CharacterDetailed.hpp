#pragma once

#include "scenes/characters/CharacterCard.hpp"
#include "scenes/characters/CharacterDetailedViews.hpp"
#include "shell/framework/NvChangeSceneData.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"

/// One character, as large as the screen: it moves, answers fingers, and greets whoever taps it. From here the player
/// makes it stronger, or turns to the next one.
class CharacterDetailed : public SceneBase, public ComesAgain {
public:
    static constexpr const char* TAG = "CharacterDetailed";
    using Featured = CharacterDetailedPickUp::Featured;

    std::array<Ref<CharacterCard>, 2> cards; // while the player turns, both are seen
    Ref<Image> gray;                         // over a character that isn't the player's
    Ref<Image> Frame;                        // by the character's class
    Ref<Animator> uiTop;                     // all that lies before the picture
    Ref<CharacterIntroduction> Introduction;
    Ref<CharacterDetailedNomal> NomalObject;
    Ref<CharacterDetailedPickUp> PickUpObject;
    Ref<ButtonExpansion> voiceButton, loopButton, trialButton, modelButton, detailButton, rankButton;
    Ref<GameObject> loopPlay, loopStop; // what the switch does next
    std::array<Ref<ButtonExpansion>, 2> arrows;
    std::array<Ref<Image>, 2> neighbours; // the one before, and the next
    FIELDS_OF(SceneBase, cards, gray, Frame, uiTop, Introduction, NomalObject, PickUpObject, voiceButton, loopButton,
              trialButton, modelButton, detailButton, rankButton, loopPlay, loopStop, arrows, neighbours)
    OPERATIONS(OnPlayVoice, OnLoop, OnTrial, OnModel, OnDetail, OnCharacterLvUp, OnSkillLvUp, OnGetItemDialog, OnKite,
               OnEquipment, OnTurn)

    /// As the player has it, or would get it. The screen that he returns to hears whom he has seen last (`Setting`).
    /// On his way to a battle he can't leave for others that bring what is missing.
    static void Open(std::int32_t characterId);
    /// Those that a draw or an event features, with all that they can become.
    static void OpenPickup(std::vector<Featured> characters, std::size_t current = 0);

    /// Also from a screen that was opened here, where he may have turned to somebody else.
    void Setting(const NvChangeSceneData& data) override;
    void SetUpScene() override;
    Routine Load() override;
    void SceneCloseAction(Callback customAction = {}) override;
    Callback Again() const override;
    void Dispose() override;

    std::int32_t CharacterId() const { return back.character_id; }
    CharacterCard& Card() const { return *cards[front]; }
    void OnPlayVoice() { Card().Speak(); }
    void OnLoop();
    /// A featured character shows the skill that is explained now, in battle.
    void OnTrial();
    void OnModel();
    void OnDetail();
    void OnCharacterLvUp();
    void OnSkillLvUp();
    /// The letters of the next rank.
    void OnGetItemDialog();
    void OnKite();
    void OnEquipment();
    void OnTurn(int way);

protected:
    void DoneStart() override;

private:
    void Show();
    Routine TurnProc(int way);
    Routine PrepareProc(int way);
    void ShowWords();
    void ShowNeighbours();
    std::int32_t Neighbour(int way) const;
    void OnTouchImage();
    void OnRankList();

    NvChangeSceneData back;
    std::vector<Featured> featured; // empty for the player's own view
    std::vector<std::int32_t> characters;
    std::size_t front = 0;      // of the cards
    std::int32_t prepared = -1; // who waits on the other one
    RoutineHandle preparing;
    bool isLoop = false, isHidden = false;
};
