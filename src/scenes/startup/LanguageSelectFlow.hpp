#pragma once

#include "data/texts/LanguageMasterData.hpp"
#include "shell/framework/SceneBase.hpp"

/// Lets a new player choose the language before anything else, then goes on with the start.
class LanguageSelectFlow : public SceneBase {
public:
    static constexpr const char* TAG = "LanguageSelectFlow";
    enum Words { Asked, Meaning, Later, Yes, No };

    std::string nextTag; // for LocalizeLoad

    /// Words that the app itself has in each language, whatever the game speaks now.
    static std::string Say(Language language, Words words);

protected:
    void DoneStart() override;

private:
    Routine SelectProc();
};
