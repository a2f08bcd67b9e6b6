#pragma once

#include "battle/hud/BattleButtonExpansion.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Who explains the first battles. All else waits until the player has tapped.
class GuideViewManager : public SingletonComponent<GuideViewManager> {
public:
    Ref<BattleButtonExpansion> touch; // the whole screen
    Ref<TextExpansion> text;
    FIELDS(touch, text)

    void Start() override {
        touch->onClick.Add(Bound(this, [this] { isRead = true; }));
    }
    Routine Tell(std::string textId);
    bool IsTelling() const { return isTelling; }

private:
    bool isRead = false, isTelling = false;
};
