#pragma once

#include "devtools/DeveloperScreen.hpp"
#include "devtools/viewers/CueSteps.hpp"

/// The sounds and voices of draws, over their music. Those that the film plays in a way of its own sound as there.
class GashaSoundTest : public DeveloperScreen {
public:
    static constexpr const char *TAG = "GashaSoundTest", *AB_SE = "se_gacha", *AB_VO = "vo_gacha";

    Ref<CueSteps> effects, voices;
    FIELDS_OF(DeveloperScreen, effects, voices)
    OPERATIONS(OnClickSe, OnClickVo)

    Routine Load() override;
    void Dispose() override;

    void OnClickSe(int cueId);
    void OnClickVo(int cueId);

private:
    Routine RiseProc();
    Routine CutProc(int cueId);
};

/// Every cue of every sheet that the game has: those of the interface first.
class EtcSoundTest : public DeveloperScreen {
public:
    static constexpr const char* TAG = "EtcSoundTest";

    Ref<Dropdown> sheetSelect;
    Ref<CueSteps> cues;
    FIELDS_OF(DeveloperScreen, sheetSelect, cues)
    OPERATIONS(OnSheet, OnClickSe, OnStop)

    Routine Load() override;
    void Dispose() override;

    void OnSheet() { Act(ShowProc(sheetSelect->captionText->text)); }
    void OnClickSe(int cueId);
    void OnStop();

private:
    Routine ShowProc(std::string sheet);
    void ForgetSheet();

    std::string loadedSheet; // that is known only because of this screen
};
