#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "hud/HudStates.hpp"
#include "shell/widgets/NumberSprite.hpp"
#include "shell/widgets/WordImage.hpp"

/// Which turn it is, or that it is the last one. Nothing before the first.
class TurnWord : public Component {
public:
    Ref<WordImage> word, finalWord;
    Ref<NumberSprite> number;
    FIELDS(word, finalWord, number)

    void Show(std::int32_t turn, bool isLast) const;
};

/// The number of the turn, in a corner. It goes out, changes and comes in.
class TurnViewManager : public SingletonComponent<TurnViewManager> {
public:
    Ref<TurnWord> turnWord;
    FIELDS(turnWord)

    void Start() override;
    void Update() override;

private:
    Routine Change(bool isShown, bool isLast);

    Ref<AnimationContller> number, finalWord;
    std::int32_t shownTurn = -1;
};
