#pragma once

#include "engine/Application.hpp"
#include "engine/core/Claim.hpp"
#include "engine/device/Device.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"

/// Something long is loaded: the screen stays on, and pictures leave the processor more time for it.
class LoadHold {
public:
    LoadHold() {
        if (picture->loadHolds++ > 0)
            return;
        picture->SetPowerSaving(PowerSaving::Save, false);
        picture->SetForcePowerSetting(true);
    }
    LoadHold(const LoadHold&) = delete;
    LoadHold& operator=(const LoadHold&) = delete;
    ~LoadHold() {
        if (!picture || --picture->loadHolds > 0)
            return;
        picture->SetForcePowerSetting(false);
        picture->ResetPowerSavingAsUserSetting();
    }

private:
    Claim awake{Application::Current().GetDevice().wakeHolds};
    Ref<PictureSettings> picture = GeneralRoot::Instance()->Picture();
};
