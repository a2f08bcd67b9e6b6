#pragma once

#include "assets/data/ProductionData.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/ui/Image.hpp"
#include "graphics/stage/ActionView.hpp"
#include "shell/touch/ExtraTouchEvent.hpp"

#include <array>

class Animator;

/// How rare the best character of a draw is, and what the film shows of it.
enum class Rarity : std::int32_t { Hero, Extreme, Sparking };

/// One of the numbers by which a film varies.
struct GachaGimicParam {
    std::string name;
    std::int32_t value = 0;
    FIELDS(name, value)
};

/// Plays the film of a draw, in which the player takes part: touches only lead from one shot to the next. What was
/// drawn is long decided.
class GachaProductionManager : public SingletonComponent<GachaProductionManager>,
                               public ITouchStartHandler,
                               public ITouchEndHandler,
                               public ISwipeHandler {
public:
    enum HudType : int { Hold, Swipe, Release, Tap };

    static constexpr const char* SOUND_BANK_SE = "se_gacha";
    static constexpr const char* FILM = "Production";      // the actions that an actor has
    static constexpr const char* INVISIBLE = "Invisible";  // while another one brings a card
    static constexpr const char* KEY_RENDA = "TapAura";    // numbers that every film has
    static constexpr const char* KEY_GRADE_UP = "GradeUp"; // the rarity that is shown at first
    static constexpr int AURA_MAX = 5;

    Ref<GameObject> sceneObject;              // where the actors stand
    std::vector<GachaGimicParam> gimicParams; // of a new player's first draw
    std::array<Maybe<Animator>, 4> huds;      // by HudType
    float pullTarget = 0.2f;                  // so large a part of the screen is a whole pull
    FIELDS(sceneObject, gimicParams, huds, pullTarget)

    void Awake() override;
    Ref<ActionView> view;

    /// The callback comes in any case.
    void Load(std::int32_t productionId, Rarity best, Callback onLoaded);
    void DecideGimicParams(Rarity best);
    void PlayProduction();
    /// How a card of this rarity comes. All but the first come quickly, unless they are rare.
    Routine PlayAppearance(Rarity rarity, bool isFirst);
    void RequestGachaEnd(bool soundStop);
    bool isPlaying() const { return playing; }
    Callback onEndProduction;
    bool isTutorial = false;
    void Dispose();

    std::int32_t GetGimicParamValue(const std::string& name) const;
    void SetGimicParamValue(const std::string& name, std::int32_t value);

    void OnTouchStart(const ExtraTouchEventData& data) override;
    void OnTouchEnd(const ExtraTouchEventData& data) override;
    void OnSwipe(const ExtraTouchEventData& data) override;
    void Update() override;

    // What the films ask for
    void PlayInputHudIntro(HudType type, float scale);
    void PlayInputHudOutro(HudType type);
    void SetPullEnabled(bool isEnabled) { isPullEnabled = isEnabled; }
    /// How far the player has pulled, from 0 to 1. Without a finger it falls back.
    float UpdatePullRate();

private:
    Routine LoadProc(std::int32_t productionId, Rarity best, Callback onLoaded);
    Routine BuildActorProc(ProductionCharacter actor);
    Routine HideProc(HudType type);
    bool Evaluate(const Orvel::Evaluator& evaluator);
    void Tell(const std::string& event);
    void LetGo();
    void PlaySe(int cueId) const;

    std::shared_ptr<const GachaProductionData> productionData;
    std::vector<Ref<OrvelEngine>> orvelEngines; // of the actors; the first one also brings the cards
    std::array<RoutineHandle, 4> hiding;
    bool playing = false, isTouch = false, isPullEnabled = false, isWhirling = false;
    float pullRate = 0;

    // How hard the player taps
    bool rendaEnable = false;
    std::int32_t rendaCount = 0, auraPercent = 0, auraGraphic = 0;
    std::array<std::int32_t, AURA_MAX - 1> auraCounts{};
    float auraShrinkSec = 1, auraElapsedSec = 0;
};
