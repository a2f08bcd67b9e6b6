#include "engine/scenario/AdvEngine.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

struct Teller : TestEngine {
    AdvEngine& engine = AddObject("engine").Add<AdvEngine>();

    /// Taps until something is said that wasn't said before.
    std::string Next() {
        const std::size_t said = engine.BackLog().size();
        for (int i = 0; i < 9 && engine.BackLog().size() == said && !engine.IsEndScenario(); i++) {
            engine.Tap();
            RunSeconds(0.1);
        }
        return engine.IsEndScenario() ? "" : engine.BackLog().back().text;
    }
};

AdvRow Says(const std::string& text) {
    return {AdvRow::TEXT, {{"Text", text}}};
}

TEST(AdvEngine, TellsPageByPageAndJumps) {
    Teller teller;
    const std::vector<AdvRow> rows{{AdvRow::JUMP, {{"Arg1", "start"}}},
                                   Says("zero"),
                                   {AdvRow::LABEL, {{"Arg1", "start"}}},
                                   Says("one"),
                                   {AdvRow::JUMP, {{"Arg1", "end"}, {"Arg2", "isShort"}}},
                                   Says("two"),
                                   {"Unknown", {}},
                                   {AdvRow::LABEL, {{"Arg1", "end"}}},
                                   Says("three")};
    for (const bool isShort : {false, true}) {
        teller.engine.ReadScenario(rows);
        teller.engine.param["isShort"] = isShort;
        teller.engine.BeginScenario();
        EXPECT_EQ(teller.engine.BackLog().back().text, "one");
        if (!isShort)
            EXPECT_EQ(teller.Next(), "two");
        EXPECT_FALSE(teller.engine.IsLastText());
        EXPECT_EQ(teller.Next(), "three");
        EXPECT_TRUE(teller.engine.IsLastText());
        EXPECT_EQ(teller.Next(), "");
    }
    EXPECT_EQ(teller.Log().size(), 2U); // the row that makes no sense
}

TEST(AdvEngine, GoesOnByATapByItselfOrWhenThePlayerHasDoneWhatItAsksFor) {
    Teller teller;
    std::string taps;
    teller.engine.onTrigInput.Add(Free([&] { taps += teller.engine.IsTapped() ? '1' : '0'; }));
    teller.engine.ReadScenario(
        {Says("one"), Says("two"), Says("a text of which he has read nothing yet"), Says("end")});
    teller.engine.BeginScenario();
    EXPECT_EQ(teller.Next(), "two");
    teller.engine.config.isAuto = true;
    teller.RunSeconds(1.5);
    teller.engine.config.isAuto = false;
    EXPECT_EQ(teller.engine.BackLog().size(), 3U);
    teller.engine.GoOn();
    teller.RunSeconds(0.1);
    EXPECT_EQ(teller.engine.BackLog().back().text, "end");
    EXPECT_EQ(taps, "100");
}

/// Whatever ends first: what a command started, the command, or the scenario.
TEST(AdvEngine, WaitsForCommandsAndForWhoeverHoldsTheInput) {
    Teller teller;
    teller.engine.ReadScenario({{AdvRow::WAIT, {{"Arg6", "1"}}}, Says("one"), Says("two")});
    teller.engine.BeginScenario();
    teller.RunSeconds(0.9);
    EXPECT_TRUE(teller.engine.BackLog().empty());
    teller.RunSeconds(0.2);
    auto hold = teller.engine.HoldInput();
    EXPECT_EQ(teller.Next(), "one");
    hold = nullptr;
    EXPECT_EQ(teller.Next(), "two");
    teller.engine.EndScenario();
    EXPECT_TRUE(teller.engine.IsEndScenario());
}

}
