#include "engine/device/Touches.hpp"

#include <gtest/gtest.h>

namespace {

/// "0:began 1:moved", with the place along the x axis.
std::string Frame(Touches& touches) {
    constexpr const char* PHASES[] = {"began", "moved", "rests", "ended", "canceled"};
    touches.BeginFrame();
    std::string story;
    for (const Touch& touch : touches.Now())
        story += std::to_string(touch.fingerId) + ":" + PHASES[static_cast<int>(touch.phase)] +
                 std::to_string(static_cast<int>(touch.position.x)) + " ";
    return story;
}

TEST(TouchesTest, FingerDoesOneThingAFrame) {
    Touches touches;
    touches.Press(0, {1, 0});
    touches.Move(0, {2, 0});
    touches.Move(0, {3, 0});
    touches.Release(0);
    touches.Press(0, {7, 0});
    EXPECT_EQ(Frame(touches), "0:began1 ");
    EXPECT_EQ(Frame(touches), "0:ended3 ");
    EXPECT_EQ(Frame(touches), "0:began7 ");
    EXPECT_EQ(Frame(touches), "0:rests7 ");
}

TEST(TouchesTest, PressWhoseEndWasLostIsCanceled) {
    Touches touches;
    touches.Press(0, {1, 0});
    EXPECT_EQ(Frame(touches), "0:began1 ");
    touches.Press(0, {5, 0});
    EXPECT_EQ(Frame(touches), "0:canceled1 ");
    EXPECT_EQ(Frame(touches), "0:began5 ");
}

TEST(TouchesTest, AllAreCanceledEvenThoseThatOnlyComeDown) {
    Touches touches;
    touches.Press(0, {1, 0});
    EXPECT_EQ(Frame(touches), "0:began1 ");
    touches.Press(1, {2, 0});
    touches.CancelAll();
    EXPECT_EQ(Frame(touches), "0:canceled1 1:began2 ");
    EXPECT_EQ(Frame(touches), "1:canceled2 ");
    EXPECT_EQ(Frame(touches), "");
}

TEST(TouchesTest, SecondFingerIsIgnoredWhereOneIsAllowed) {
    Touches touches;
    touches.isMultiTouch = false;
    touches.Press(0, {1, 0});
    touches.Press(1, {2, 0});
    EXPECT_EQ(Frame(touches), "0:began1 ");
    touches.Move(1, {3, 0});
    touches.Release(0);
    touches.Release(1);
    touches.Press(2, {4, 0});
    EXPECT_EQ(Frame(touches), "0:ended1 2:began4 ");
}

}
