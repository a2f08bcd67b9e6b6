#pragma once

#include "assets/LanguageMasterData.hpp"
#include "shell/framework/SceneBase.hpp"

/// Lets a new player choose the language before anything else, then goes on with the start.
class LanguageSelectFlow : public SceneBase {
public:
    static constexpr const char* TAG = "LanguageSelectFlow";

protected:
    void DoneStart() override;

private:
    Routine SelectProc();
};
