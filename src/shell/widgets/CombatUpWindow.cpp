#include "shell/widgets/CombatUpWindow.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/Utility.hpp"

void CombatUpWindow::Setup(std::int32_t beforeCombat, std::int32_t afterCombat) {
    before = beforeCombat;
    after = afterCombat;
    beforeNum->SetValue(before);
    afterNum->Stop(after);
    addNum->SetValue(after - before);
    addNumGroup->alpha = 0;
}

Routine CombatUpWindow::CountupCombatProc() {
    const Finally silent([] { GeneralRoot::Instance()->StopSe(SystemSound::sys_result_pve_exp); });
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_result_pve_exp);
    Answer counted;
    afterNum->Play(before, after, counted.Hand());
    while (counted.KeepWaiting() && !Utility::IsTouchRelease())
        co_yield NextFrame;
    afterNum->Stop(after);
    addNumGroup->alpha = 1;
}
