#pragma once

#include "engine/core/Routine.hpp"
#include "graphics/stage/ActionView.hpp"

class BattleManager;
struct BattleSetting;

/// What a battle looks like: both sides, seen by a camera that actions can lead. It follows the battle that runs,
/// whoever started it, and changes nothing in it. To show it:
///
///     Instantiate(Template<BattlePicture>{"BattlePicture"}, GetGameObject());
class BattlePicture : public ActionView {
public:
    FIELDS_OF(ActionView)

    void Start() override;
    void Update() override;

    /// Workers make the models of all who fight, and of the stage: to do it as they are first drawn would take too
    /// long. While nobody looks there is nothing to do.
    static Routine Prepare(BattleSetting setting);
    void Reveal() override;

private:
    void ShowCharacters(const BattleManager& battle);
    void ShowShots();
    void ShowAura(const BattleManager& battle);
    void ShowKnockOuts(const BattleManager& battle);
    void ShowEnd(const BattleManager& battle);

    std::int32_t askedStage = 0;
    bool isAuraShown = false;
    std::ptrdiff_t knockOuts = 0; // so far, of both sides
    float darkness = 0;           // of the stage
    bool isEndShown = false;
};
