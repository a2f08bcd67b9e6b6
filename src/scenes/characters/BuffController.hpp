#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Names the bonuses that an event gives, one after the other.
class BuffController : public Component {
public:
    Ref<GameObject> buffObject; // hidden without any
    Maybe<TextExpansion> buffText;
    FIELDS(buffObject, buffText)

    void Setup(std::vector<std::int32_t> ids);
    void Dispose() { StopCoroutine(turning); }

private:
    Routine TurnProc(std::vector<std::int32_t> ids);

    RoutineHandle turning;
};
