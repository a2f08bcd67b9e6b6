#include "engine/core/Callback.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

/// Runs routines and writes down how far they came.
class Runner : public Component {
public:
    std::string story;

    Routine Count(int frames) {
        for (int frame = 0; frame < frames; frame++) {
            story += std::to_string(frame);
            co_yield NextFrame;
        }
        story += "!";
    }
    Routine Outer(int frames) {
        co_yield Count(frames);
        story += "outer";
    }
    Routine Throw() {
        co_yield NextFrame;
        throw std::runtime_error("broken");
    }
    Routine WaitForFailure() {
        const RoutineHandle failing = StartCoroutine(Throw());
        co_yield failing;
        story += failing->IsFailed() ? "failed" : "went on";
    }
    Routine Sleep(float seconds) {
        co_yield Seconds{seconds};
        story += "awake";
    }
    Routine WaitFor(RoutineHandle other) {
        const Finally ended([this] { story += "ended"; });
        co_yield other;
        story += "went on ";
    }
    Routine WaitFor(Answer answer) {
        co_yield answer;
        story += answer.HasCome() ? "answered" : "given up";
    }
    Routine StopItself() {
        const Finally ended([this] { story += "clean"; });
        StopAllCoroutines();
        story += "runs on ";
        co_yield NextFrame;
        story += "never";
    }
    static Routine DestroyObjectOf(Component& component) {
        Application::Current().GetObjects().DestroyImmediate(component.GetGameObject());
        co_return;
    }
    Routine DestroyItself(std::string& told) {
        const Finally ended([&told] { told += "clean"; });
        co_yield NextFrame;
        co_yield DestroyObjectOf(*this);
        told += "never";
    }
    Routine DestroyItselfAndGoOn(std::string& told) {
        const Finally ended([&told] { told += "clean"; });
        co_yield NextFrame;
        Application::Current().GetObjects().DestroyImmediate(GetGameObject());
        told += "runs on ";
        co_yield NextFrame;
        told += "never";
    }
};

class RoutineTest : public testing::Test {
protected:
    TestEngine engine;
    GameObject& object = engine.AddObject("object");
    Runner& runner = object.Add<Runner>();
};

TEST_F(RoutineTest, TakesOneStepAFrameTheFirstInsideTheCall) {
    runner.StartCoroutine(runner.Count(3));
    EXPECT_EQ(runner.story, "0");
    engine.Run(2);
    EXPECT_EQ(runner.story, "012");
    engine.Run(1);
    EXPECT_EQ(runner.story, "012!");
}

TEST_F(RoutineTest, OuterGoesOnInTheFrameInWhichTheNestedOneEnds) {
    runner.StartCoroutine(runner.Outer(1));
    engine.Run(1);
    EXPECT_EQ(runner.story, "0!outer");
}

TEST_F(RoutineTest, WhoWaitsForAFailedOneGoesOnAndCanAsk) {
    runner.StartCoroutine(runner.WaitForFailure());
    engine.Run(3);
    EXPECT_EQ(runner.story, "failed");
    EXPECT_EQ(engine.Log(),
              std::vector<std::string>{"routine of (anonymous namespace)::Runner: std::runtime_error: broken"});
}

TEST_F(RoutineTest, AnEmptyHandleIsNothingToWaitFor) {
    runner.StartCoroutine(runner.WaitFor(RoutineHandle()));
    EXPECT_EQ(runner.story, "went on ended");
}

TEST_F(RoutineTest, SleepsInGameTime) {
    runner.StartCoroutine(runner.Sleep(1));
    engine.GetApplication().Clock().timeScale = 0;
    engine.RunSeconds(5);
    EXPECT_EQ(runner.story, "");
    engine.GetApplication().Clock().timeScale = 2;
    engine.RunSeconds(0.6);
    EXPECT_EQ(runner.story, "awake");
}

TEST_F(RoutineTest, SomeFramesOfSleepAreNotOneMore) {
    for (const int frames : {1, 2, 4, 10, 60}) {
        runner.story.clear();
        runner.StartCoroutine(runner.Sleep(float(frames) / 60));
        engine.Run(frames - 1);
        EXPECT_EQ(runner.story, "") << frames;
        engine.Run(1);
        EXPECT_EQ(runner.story, "awake") << frames;
    }
}

TEST_F(RoutineTest, StoppedFromInsideItsStepItRunsToItsNextYield) {
    runner.StartCoroutine(runner.StopItself());
    engine.Run(2);
    EXPECT_EQ(runner.story, "runs on clean");
}

TEST_F(RoutineTest, WhoWaitsForAStoppedOneGoesOnForAnAbortedOneEnds) {
    Routines& routines = engine.GetApplication().GetRoutines();
    const RoutineHandle stopped = runner.StartCoroutine(runner.Sleep(99));
    runner.StartCoroutine(runner.WaitFor(stopped));
    routines.Stop(stopped);
    engine.Run(1);
    EXPECT_EQ(std::exchange(runner.story, ""), "went on ended");

    const RoutineHandle aborted = runner.StartCoroutine(runner.Sleep(99));
    const RoutineHandle waiting = runner.StartCoroutine(runner.WaitFor(aborted));
    runner.StartCoroutine(runner.WaitFor(waiting));
    routines.Abort(aborted);
    engine.Run(2);
    EXPECT_EQ(runner.story, "endedended");
    EXPECT_EQ(routines.Count(), 0U);
}

TEST_F(RoutineTest, EndsWithTheObjectWhoseOperationItIs) {
    Runner& other = engine.AddObject("other").Add<Runner>();
    const RoutineHandle started = other.StartCoroutine(runner.Count(99));
    engine.GetApplication().GetObjects().Destroy(object);
    engine.Run(2);
    EXPECT_TRUE(started->IsFailed());
}

TEST_F(RoutineTest, DestroyingItsObjectAtOnceItRunsToItsNextYield) {
    Runner& other = engine.AddObject("other").Add<Runner>();
    for (Runner* const starter : {&runner, &other}) {
        std::string told;
        Runner& doomed = starter == &runner ? runner : engine.AddObject("doomed").Add<Runner>();
        const RoutineHandle started = starter->StartCoroutine(doomed.DestroyItselfAndGoOn(told));
        engine.Run(3);
        EXPECT_EQ(told, "runs on clean");
        EXPECT_FALSE(started->KeepWaiting());
    }
    std::string told;
    const RoutineHandle outer = other.StartCoroutine(engine.AddObject("doomed").Add<Runner>().DestroyItself(told));
    engine.Run(3);
    EXPECT_EQ(told, "clean");
    EXPECT_TRUE(outer->IsFailed());
}

TEST_F(RoutineTest, DisablingTheComponentLeavesItDeactivatingTheObjectEndsIt) {
    const RoutineHandle started = runner.StartCoroutine(runner.Count(99));
    runner.SetEnabled(false);
    engine.Run(1);
    EXPECT_TRUE(started->KeepWaiting());
    object.SetActive(false);
    EXPECT_FALSE(started->KeepWaiting());
}

TEST_F(RoutineTest, AnswerEndsWhenItsLastCopyIsGoneUnrun) {
    Answer answered;
    const Callback hand = answered.Hand();
    runner.StartCoroutine(runner.WaitFor(answered));
    engine.Run(1);
    hand();
    engine.Run(1);
    EXPECT_EQ(std::exchange(runner.story, ""), "answered");

    Answer forgotten;
    Callback lost = forgotten.Hand();
    runner.StartCoroutine(runner.WaitFor(forgotten));
    lost = {};
    engine.Run(1);
    EXPECT_EQ(runner.story, "given up");
}

}
