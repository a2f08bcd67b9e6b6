#pragma once

#include "scenes/tour/TourPage.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Music by state, sounds, and what else the general interface does for all screens.
class TourSounds : public TourPage {
public:
    std::vector<Ref<ButtonExpansion>> music, sounds;
    Ref<ButtonExpansion> savePower, wait, clearCache;
    FIELDS_OF(TourPage, music, sounds, savePower, wait, clearCache)
    OPERATIONS_OF(TourPage, OnMusic, OnSound, OnSavePower, OnWait, OnClearCache)

    void OnMusic(int state);
    void OnSound(int cueId);
    void OnSavePower();
    void OnWait() { StartCoroutine(Wait()); }
    void OnClearCache();

private:
    Routine Wait();
};
