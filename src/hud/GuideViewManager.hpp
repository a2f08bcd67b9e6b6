#pragma once

#include "battle/tutorial/GuidedBattles.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/ui/Toolkit.hpp"
#include "hud/BattleButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Who explains the first battles. All else waits until the player has tapped.
class GuideViewManager : public SingletonComponent<GuideViewManager> {
public:
    Ref<BattleButtonExpansion> touch; // the whole screen
    Ref<Image> plate;
    Ref<TextExpansion> text;
    Ref<Image> frame; // around what he speaks of
    FIELDS(touch, plate, text, frame)

    void Start() override {
        touch->onClick.Add(Bound(this, [this] { isRead = true; }));
    }
    Routine Tell(std::string textId, GuideTarget target = GuideTarget::Nothing);
    bool IsTelling() const { return isTelling; }

private:
    void PointAt(GuideTarget target) const;
    void PlacePlate(bool isHigh) const;

    bool isRead = false, isTelling = false;
};
