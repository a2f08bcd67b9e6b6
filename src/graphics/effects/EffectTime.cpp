/*
 * Takes the first clock that exists: that of the demo production, then the battle's logic time,
 * then the application's, so a demo production wins over a battle.
 */
#include "graphics/effects/EffectTime.hpp"

#include "battle/BattleManager.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "graphics/stage/DemoProductionManager.hpp"

float EffectSeconds() {
    return DemoProductionManager::IsExist() ? DemoProductionManager::Instance()->DeltaTime()
           : BattleManager::IsExist()       ? BattleManager::Instance()->logicDeltaTime()
                                            : Application::Current().Clock().DeltaTime();
}
