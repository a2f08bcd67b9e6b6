#pragma once

#include "engine/core/Pending.hpp"
#include "engine/drawing/Renderer.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

/// For whoever wants to see what a test passes, and names a folder: `PICTURES=/tmp/seen build/test/tests/scenes-tests`.
class Pictures {
public:
    void Write(TestGame& game) {
        const char* const folder = std::getenv("PICTURES");
        if (!folder)
            return;
        game.RunSeconds(0.5);
        Pending::WaitForAll(std::chrono::seconds(5)); // for what workers paint
        game.Run(1);
        std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
        std::ranges::replace(test, '/', '-'); // before the number of a case
        game.GetApplication().GetRenderer().WritePicture(
            Format("{0}/{1}-{2:D2}.png", {std::string(folder), test, std::int64_t(++count)}));
    }

private:
    int count = 0;
};
