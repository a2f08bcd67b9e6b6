#include "engine/device/Device.hpp"
#include "support/client/TestGame.hpp"

#include "shell/framework/Startup.hpp"

TestGame::TestGame(TypeTable types, Content content) : TestEngine(std::move(types), std::move(content)) {
    Startup::Initialize();
    Run(2);
}

void TestGame::PressBackKey(double seconds) {
    GetApplication().GetDevice().backKey.Press();
    RunSeconds(seconds);
}
