#include "scenes/tour/TourSounds.hpp"

#include "data/records/PowerSaving.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/UILoading.hpp"

void TourSounds::OnMusic(int state) {
    GeneralRoot::Instance()->PlayBgm(static_cast<BgmState>(state));
}

void TourSounds::OnSound(int cueId) {
    GeneralRoot::Instance()->PlaySe(cueId);
}

void TourSounds::OnSavePower() {
    GeneralRoot& general = *GeneralRoot::Instance();
    const bool isSaving = general.Picture()->powerSaving == PowerSaving::Save;
    general.Picture()->SetPowerSaving(isSaving ? PowerSaving::Performance : PowerSaving::Save, true);
    Say("TOU_0180", {Application::Current().GetDevice().targetFrameRate});
}

Routine TourSounds::Wait() {
    constexpr Seconds SHOWN{2};
    GeneralRoot::Instance()->GetUILoading()->Active(false);
    const Finally over([] { GeneralRoot::Instance()->GetUILoading()->Disable(); });
    co_yield SHOWN;
}

void TourSounds::OnClearCache() {
    GeneralRoot::Instance()->ClearCache();
    Say("TOU_0181");
}
