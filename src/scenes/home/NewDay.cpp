#include "shell/framework/SceneRoot.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/home/LoginBonusFlow.hpp"

bool SceneRoot::ChangeNewDayScene(bool isCheckLoginBonus) {
    const bool hasBonus = isCheckLoginBonus && Player().login.IsNewDay();
    const Callback arrive = Bound(this, [this] {
        if (auto* const home = dynamic_cast<Home*>(activeScene.Get()))
            home->Setting();
    });
    return ChangeInstantScene(hasBonus ? LoginBonusFlow::TAG : Home::TAG, arrive, {}, SceneChangeProductionType::Fade);
}
