#pragma once

#include "shell/framework/SceneBase.hpp"

/// Shows the login bonuses of a new game day one after the other, then leads home.
class LoginBonusFlow : public SceneBase {
public:
    static constexpr const char* TAG = "LoginBonusFlow";

protected:
    void DoneStart() override;

private:
    Routine ShowBonusesProc();
};
