#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The number of the turn, in a corner.
class TurnViewManager : public SingletonComponent<TurnViewManager> {
public:
    Ref<TextExpansion> turnText;
    FIELDS(turnText)

    void Update() override;

private:
    std::int32_t shownTurn = -1;
};
