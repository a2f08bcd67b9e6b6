#pragma once

#include "data/texts/LanguageMasterData.hpp"
#include "shell/framework/SceneBase.hpp"

/// The first screen, also after a return to the title: reads what the device has saved, and asks whether the game is
/// still served.
class InitialLoad : public SceneBase {
public:
    static constexpr const char* TAG = "InitialLoad";

    std::string nextTag;                      // a developer's way past the title, to this screen
    Language wantedLanguage = Language::None; // in place of that of the options
    FIELDS_OF(SceneBase, nextTag)

    /// The game was tried before it came out. What was done then doesn't count: whoever has its folder begins anew.
    /// Before anything there is read.
    static void ForgetTrial();

protected:
    void DoneStart() override;

private:
    static void BeginWithGoodPicture();
    Routine LoadingProc();
    Routine FindAccountProc();
};
