#include "graphics/effects/EffectTime.hpp"

#include "battle/BattleManager.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"

float EffectSeconds() {
    return BattleManager::IsExist() ? BattleManager::Instance()->logicDeltaTime()
                                    : Application::Current().Clock().DeltaTime();
}
