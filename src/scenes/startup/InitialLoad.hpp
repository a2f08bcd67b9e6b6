#pragma once

#include "assets/LanguageMasterData.hpp"
#include "shell/framework/SceneBase.hpp"

/// The first screen, also after a return to the title: reads what the device has saved, and brings the design tables up
/// to date.
class InitialLoad : public SceneBase {
public:
    static constexpr const char* TAG = "InitialLoad";

    std::string nextTag;                       // where the game begins
    Language wantedLanguage = Language::None; // in place of that of the options
    FIELDS_OF(SceneBase, nextTag)

protected:
    void DoneStart() override;

private:
    Routine LoadingProc();
};
