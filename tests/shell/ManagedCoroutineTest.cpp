#include "shell/spare/ManagedCoroutine.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

class Worker : public Component {
public:
    int steps = 0;
    std::shared_ptr<ManagedCoroutine> own;

    Routine Count(int frames) {
        for (; steps < frames; steps++)
            co_yield NextFrame;
    }
    Routine Fail() {
        throw std::runtime_error("broken");
        co_return;
    }
    Routine FailIn(int levels) {
        co_yield NextFrame;
        co_yield levels > 0 ? FailIn(levels - 1) : Fail();
        steps = 1000;
    }
    Routine CountNested(int frames) {
        co_yield Count(frames);
        steps = 1000;
    }
    Routine StopItself() {
        co_yield NextFrame;
        own->Stop();
        steps = 1;
        co_yield NextFrame;
        steps = 2;
    }
};

class ManagedCoroutineTest : public testing::Test {
protected:
    std::shared_ptr<ManagedCoroutine> Start(Routine routine) {
        return CoroutineManager::StartManagedCoroutine(worker, std::move(routine));
    }

    TestEngine engine;
    Worker& worker = engine.AddObject("worker").Add<Worker>();
};

TEST_F(ManagedCoroutineTest, AFailureEndsAllThatItIsNestedInWithOneLine) {
    EXPECT_TRUE(Start(worker.Fail())->IsFailed()) << "in its first step";
    const auto outer = Start(worker.FailIn(2));
    EXPECT_TRUE(outer->KeepWaiting());
    engine.Run(5);
    EXPECT_FALSE(outer->KeepWaiting());
    EXPECT_TRUE(outer->IsFailed());
    EXPECT_EQ(worker.steps, 0) << "none of them went on";
    EXPECT_EQ(engine.Log().size(), 2U);
}

TEST_F(ManagedCoroutineTest, StoppingTheOuterOneLetsTheNestedOneRunOn) {
    const auto outer = Start(worker.CountNested(5));
    engine.Run(2);
    CoroutineManager::StopManagedCoroutine(*outer);
    EXPECT_FALSE(outer->KeepWaiting() || outer->IsFailed());
    engine.Run(10);
    EXPECT_EQ(worker.steps, 5);
}

TEST_F(ManagedCoroutineTest, MayStopItselfInItsOwnStep) {
    worker.own = Start(worker.StopItself());
    engine.Run(5);
    EXPECT_EQ(worker.steps, 1);
    EXPECT_FALSE(worker.own->KeepWaiting());
}

TEST_F(ManagedCoroutineTest, FailsWhenItsOwnerIsSwitchedOff) {
    const auto routine = Start(worker.Count(5));
    worker.GetGameObject().SetActive(false);
    EXPECT_FALSE(routine->KeepWaiting());
    EXPECT_TRUE(routine->IsFailed());
    EXPECT_TRUE(Start(worker.Count(5))->IsFailed()) << "nothing runs there";
}

class TheOne : public SingletonComponent<TheOne> {};

TEST(SingletonComponent, ASecondOneGoesWithItsObject) {
    TestEngine engine;
    EXPECT_FALSE(TheOne::IsExist());
    const Ref<TheOne> first = &engine.AddObject("first").Add<TheOne>();
    const Ref<TheOne> second = &engine.AddObject("second").Add<TheOne>();
    engine.Run(1);
    EXPECT_FALSE(second);
    EXPECT_EQ(TheOne::Instance(), first);
    engine.GetApplication().GetObjects().Destroy(first->GetGameObject());
    engine.Run(1);
    EXPECT_FALSE(TheOne::IsExist());
    EXPECT_FALSE(TheOne::Instance());
}

}
