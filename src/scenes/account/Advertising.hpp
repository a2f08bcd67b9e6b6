#pragma once

#include "shell/framework/SceneBase.hpp"

/// Where a player without an account gets one: terms, choices, and a new game or that of another device. Lies over the
/// title, which goes on when it closes. Whoever refuses something is back at the title.
class Advertising : public SceneBase {
public:
    static constexpr const char* TAG = "Advertising";

protected:
    void DoneStart() override;

private:
    Routine UpdateFlow();
    Routine QuaritySelectProc();
    Routine CreateUserSelectProc(Callback created);
    Routine CreateUserProc(Callback created);
    Routine RegionProc(Callback known);
    static void BackToTitle();
};
