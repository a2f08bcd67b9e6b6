/*
 * Checks how actions on a timeline play: when keys begin and end, how actions follow, import and
 * branch to each other, and what labels, evaluators and damaged documents do. The first tests
 * drive a single TimelineKeyHandler by hand and compare the flags that its listener gets. The
 * others write actions as JSON, load them into an engine without a battle and read back what the
 * Tell commands noted. Many use long steps on purpose, because the result must not depend on the
 * frame rate.
 */
#include "battle/action/OrvelEngine.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/text/AddPart.hpp"
#include "support/client/BattleRun.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <cmath>

using namespace Orvel;

namespace {

/// A command that tells when it was called.
class Tell : public OrvelScriptBase {
public:
    std::string text;
    FIELDS(text)

    static inline std::vector<std::string> told;

    // One call can carry both flags, so a key that begins and ends within a step can tell both.
    // Calls with neither flag, as while a key goes on, leave no trace.
    void OnInvoke(OrvelEngine&, std::uint32_t flags, std::int32_t&) const override {
        if (flags & KeyHandlingFlag::Passed)
            told.push_back(text);
        if (flags & KeyHandlingFlag::OnTerminate)
            told.push_back(text + " ends");
    }
};

/// One engine outside of any battle, whose actions tell what they do.
class OrvelEngineTest : public testing::Test {
protected:
    void Load(const std::string& actions) {
        // The old engine goes first, so that anything its commands still tell on the way out is
        // cleared with the rest.
        engine.reset();
        Tell::told.clear();
        Content content;
        for (const char* const text : {"a", "b", "c", "d"})
            content.Add("data/" + std::string(text) + ".json",
                        R"({"class": "Tell", "text": ")" + std::string(text) + "\"}");
        content.Add("data/way.json", R"({"class": "OrvelCurve", "curve": {"keys": [[0, 0], [1, 5]]}})");
        // Both documents start out equal; the test of damaged ones spoils its copy after loading.
        for (const char* const name : {"actions", "broken"})
            content.Add("data/" + std::string(name) + ".json",
                        R"({"class": "DocumentHolder", "actions": [)" + actions + "]}");
        TypeTable types = BattleTypes();
        // The type has to be known before the engine reads data that names it.
        types.AddData<Tell>();
        engine = std::make_unique<TestEngine>(std::move(types), std::move(content));
        player = &engine->AddObject("fighter").Add<OrvelEngine>();
        player->orvelDocuments = {Asset<DocumentHolder>::Load("actions")};
        player->StartCoroutine(player->LoadDocuments());
        // Loading is a coroutine, and a name appears once an action plays. A failure here leaves
        // only Load, not the test that called it.
        ASSERT_TRUE(engine->RunUntil([this] { return !player->GetActionName().empty(); }));
    }
    // All frames pass in a single step: Run(40) is one long frame, not forty short ones.
    void Run(double frames) { engine->GetApplication().Step(frames / 60); }
    // Takes the notes away as it reads them, so each call gives only what is new since the last.
    std::string Told() {
        std::string all;
        for (const std::string& text : std::exchange(Tell::told, {}))
            AddPart(all, ", ", text);
        return all;
    }

    std::unique_ptr<TestEngine> engine;
    OrvelEngine* player = nullptr;
};

// Ends in a comma, so at least one more action must follow. It is where the player ends up when
// nothing else is left to play.
const std::string IDLE = R"({"id": 0, "name": "Idle", "loop": true, "frameCount": 50}, )";

/// Which calls a key from 10 to 20 gets.
class Recorder : public KeyListener {
public:
    void HandleKey(const TimelineKey&, float, std::uint32_t flags, std::int32_t&) override { calls.push_back(flags); }
    bool HandleEvaluation(const TimelineKey&) const override { return isMet; }

    bool isMet = true;
    std::vector<std::uint32_t> calls;
};

TEST(TimelineKeyHandlerTest, AKeyBeginsAndEndsOnceHoweverLongTheStepsAre) {
    using Calls = std::vector<std::uint32_t>;
    // The frames at which the steps end, and the flags of all calls together. From 9 to 10 the key
    // begins with 7, and 10 to 11 goes on with 4. A step from 5 to 25 jumps over it and still
    // gives one call, 16, while 5 to 20 ends exactly on its last frame and gives 5. Standing still
    // at 12 gives 4 again.
    const std::vector<std::pair<std::vector<float>, Calls>> cases{
        {{9, 10, 11}, {7, 4}}, {{5, 25, 26}, {16}},           {{5, 20, 21}, {5}},
        {{19, 20}, {32}},      {{8, 12, 19, 20}, {7, 4, 32}}, {{12, 12}, {4}},
    };
    for (const auto& [frames, expected] : cases) {
        Recorder recorder;
        TimelineKey key;
        key.frameRange = {10, 20};
        TimelineKeyHandler handler(key, recorder);
        // A case that starts inside the range first needs a key that is running; the call for that
        // isn't part of what is expected.
        if (frames[0] >= 10) { // it was begun before
            handler.Update(9, frames[0]);
            recorder.calls.clear();
        }
        for (std::size_t i = 1; i < frames.size(); i++) {
            handler.TerminateOnTail(frames[i - 1], frames[i]);
            handler.Update(frames[i - 1], frames[i]);
        }
        EXPECT_EQ(recorder.calls, expected) << "from " << frames[0] << " to " << frames[1];
    }
}

TEST(TimelineKeyHandlerTest, WhatLastsUntilTheActionChangesEndsThenEvenIfItHasntBegunAgain) {
    Recorder recorder;
    TimelineKey key;
    key.frameRange = {10, 20};
    key.terminationTrigger = {TimelineKey::TerminationTrigger::ChangeAction};
    TimelineKeyHandler handler(key, recorder);
    handler.Update(9, 10);
    // The step passes the key's end at 20, but with this trigger the end is put off, and neither
    // the next call nor Reset brings it.
    handler.TerminateOnTail(10, 25);
    handler.Terminate(false, true, 0);
    handler.Reset();
    EXPECT_EQ(recorder.calls.size(), 1U);
    // Now the end that is still owed comes, though the key was reset in between. The second call
    // finds nothing left to end.
    handler.Terminate(true, false, 0);
    handler.Terminate(true, false, 0);
    EXPECT_EQ(recorder.calls, (std::vector<std::uint32_t>{7, KeyHandlingFlag::OnTerminate}));
}

/// Where two keys share a range, and one waits for the other's end.
TEST(TimelineKeyHandlerTest, WhatIsKeptFromBeginningDoesntBeginAsItEnds) {
    Recorder recorder;
    TimelineKey key;
    key.frameRange = {10, 20};
    TimelineKeyHandler handler(key, recorder);
    recorder.isMet = false;
    handler.Update(9, 19);
    recorder.isMet = true;
    // The condition is met only in the step that reaches 20, the key's end. Beginning now would
    // mean ending at once, so nothing is called at all. A step from 5 to 20 does call it, because
    // that one also passes the beginning.
    handler.Update(19, 20);
    EXPECT_TRUE(recorder.calls.empty());
}

TEST_F(OrvelEngineTest, ActionsFollowEachOtherInLineAndEndInTheIdleOne) {
    Load(IDLE + (R"(
        {"id": 1, "name": "x", "frameCount": 10, "keys": [{"frameRange": [2, 8], "Script": {"scriptObject": "a"}}]},
        {"id": 2, "name": "y", "frameCount": 5, "importActionName": "z", "keys": [{"Script": {"scriptObject": "b"}}]},
        {"id": 3, "name": "z", "frameCount": 9, "importActionName": "v",
            "keys": [{"slot": 1, "Script": {"scriptObject": "c"}}]},
        {"id": 4, "name": "v", "importActionName": "z", "keys": [{"slot": 2, "Script": {"scriptObject": "d"}}]})"));
    // z and v import each other, so collecting the keys must stop at actions already taken. The
    // key of x waits until frame 2, those of y begin with it.
    player->Play("x");
    player->AddBranchAction("y");
    player->AddBranchAction("x");
    Run(4);
    EXPECT_EQ(Told(), "a");
    Run(7);
    EXPECT_EQ(player->GetActionName(), "y");
    EXPECT_EQ(Told(), "a ends, b, c, d") << "with the keys of all actions that it imports";
    Run(6);
    EXPECT_EQ(player->GetActionName(), "x");
    EXPECT_EQ(Told(), "b ends, c ends, d ends");
    Run(12);
    EXPECT_EQ(player->GetActionName(), "Idle");
    EXPECT_EQ(Told(), "a, a ends");
    // 12 frames less the 10 of x. The queued x thus counted from 0, without the rest by which y
    // was overrun, while Idle does get the rest of x.
    EXPECT_NEAR(player->CurrentFrame(), 2, 0.01);
    EXPECT_TRUE(player->IsOverFrame());
    Run(3);
    EXPECT_FALSE(player->IsOverFrame());
    // An unknown name is logged and leaves the current action playing.
    player->Play("none");
    EXPECT_EQ(player->GetActionName(), "Idle");
    EXPECT_EQ(engine->Log().size(), 1U);
}

TEST_F(OrvelEngineTest, LabelsHoldTheActionHoweverLongAFrameTakes) {
    const auto load = [this](const std::string& method) {
        Load(IDLE + R"({"id": 1, "name": "x", "frameCount": 900, "labels": [{"name": "l", "frameRange": [300, 310],
                        "method": ")" +
             method + R"("}], "keys": [{"frameRange": 304, "Script": {"scriptObject": "a"}}]})");
        player->Play("x", 290);
    };
    load("Stop");
    for (int i = 0; i < 3; i++)
        Run(40);
    // 120 frames would lead to 410. It is held at the last float before 310, still inside the
    // label, so that breaking it has something to break.
    EXPECT_EQ(player->CurrentFrame(), std::nextafter(310.0f, 0.0f));
    EXPECT_TRUE(player->HasHalted());
    player->BreakCurrentLabel();
    Run(5);
    EXPECT_NEAR(player->CurrentFrame(), 315, 0.01);

    load("Loop");
    for (int i = 0; i < 5; i++)
        Run(6);
    // Without the label 30 frames would end at 320. Going back to it also brings the key at 304
    // again, after its end was told.
    EXPECT_EQ(Told(), "a, a ends, a, a ends, a");
    EXPECT_LT(player->CurrentFrame(), 310);
    player->SetLabelMethod("l", TimelineLabel::Method::None);
    Run(20);
    EXPECT_GT(player->CurrentFrame(), 310);

    load("Skip");
    Run(11);
    Run(1);
    // The first step ends at 301, within the label, and is moved to its end at 310. The next frame
    // makes 311; with the overrun of one frame kept it would be 312.
    EXPECT_NEAR(player->CurrentFrame(), 311, 0.01);
}

TEST_F(OrvelEngineTest, AWayIsGoneToItsEndHoweverLongAFrameTakes) {
    for (const int frames : {1, 4, 7, 30}) {
        Load(IDLE + R"({"id": 1, "name": "x", "frameCount": 40,
                        "keys": [{"frameRange": [2, 12], "Position": {"zCurve": "way"}}]})");
        player->Play("x");
        // Steps of 7 land on 7 and 14 but never on 12, where the curve ends, and one of 30 jumps
        // over all of it. The total stays below 40, so x is still playing when the position is
        // read.
        for (int passed = 0; passed < 30; passed += frames)
            Run(frames);
        EXPECT_NEAR(player->GetTransform().Position().z, 5, 0.01) << frames;
    }
}

TEST_F(OrvelEngineTest, KeysAskForEventsAndFormsAndBranch) {
    Load(IDLE + (R"(
        {"id": 1, "name": "x", "frameCount": 30, "keys": [
            {"frameRange": [0, 20], "Evaluator": {"id": 4, "method": "Event", "stringValue": "Guard"}},
            {"frameRange": [0, 20], "slot": 1, "evaluationMethod": "Include", "evaluatorId": 4,
             "Script": {"scriptObject": "a"}},
            {"frameRange": 5, "evaluationMethod": "Exclude", "evaluatorId": 4, "Script": {"scriptObject": "b"}},
            {"frameRange": 6, "customConditionFlag": 2, "Branch": {"action": "y", "actionFrame": 3}}]},
        {"id": 2, "name": "y", "frameCount": 30, "keys": [
            {"frameRange": 9, "Branch": {"toPrevAction": true}}]})"));
    player->Play("x");
    Run(7);
    EXPECT_EQ(Told(), "b") << "no event, and another form";
    player->AddEvaluatorEvent("Guard");
    // The key that includes the evaluator began its range at 0 but was kept back; it begins in the
    // middle once the event is there.
    Run(1);
    EXPECT_EQ(Told(), "a");
    player->customConditionFlag = 2;
    player->Play("x");
    Run(8);
    EXPECT_EQ(player->GetActionName(), "y");
    // The branch at 6 is passed by 2 frames, and these aren't added to the frame it leads to.
    EXPECT_EQ(player->CurrentFrame(), 3);
    Run(8);
    EXPECT_EQ(player->GetActionName(), "x");
    // x goes on at 8, where the step that left it had come to. That lies past its branch at 6, so
    // it isn't sent to y again.
    EXPECT_NEAR(player->CurrentFrame(), 8, 0.01);
}

TEST_F(OrvelEngineTest, OnlyWhoWasAwayComesOntoTheField) {
    Load(IDLE + (R"(
        {"id": 1, "name": "x", "frameCount": 10, "keys": [
            {"frameRange": [0, 10], "Evaluator": {"id": 1, "method": "Event", "stringValue": "WasAway"}},
            {"frameRange": [0, 10], "evaluationMethod": "Include", "evaluatorId": 1, "Script": {"scriptObject": "a"}},
            {"frameRange": 5, "evaluationMethod": "Include", "evaluatorId": 1, "Script": {"scriptObject": "b"}}]})"));
    const auto play = [this] {
        player->Play("x");
        // The first step passes both beginnings, the second the end of x at 10, so the ends are
        // told as well.
        Run(7);
        Run(7);
        return Told();
    };
    EXPECT_EQ(play(), "");
    // Nothing here adds the event by name: switching the object off and on is what makes the
    // evaluator true, and for one entrance only.
    player->GetGameObject().SetActive(false);
    player->GetGameObject().SetActive(true);
    EXPECT_EQ(play(), "a, b, a ends, b ends");
    EXPECT_EQ(play(), "") << "it is there now";
}

TEST_F(OrvelEngineTest, ActionsThatLeadToEachOtherInNoTimeDontHang) {
    Load(IDLE + (R"(
        {"id": 1, "name": "x", "keys": [{"Branch": {"action": "y"}}]},
        {"id": 2, "name": "y", "keys": [{"Branch": {"action": "x"}}]})"));
    player->Play("x");
    // Both branches lie at the very start, so no time passes between them. That this returns at
    // all is half of the test; the other half is that the player can still be used.
    Run(1);
    EXPECT_FALSE(engine->Log().empty());
    player->Play("Idle");
    EXPECT_EQ(player->GetActionName(), "Idle");
}

TEST_F(OrvelEngineTest, ADamagedDocumentIsLeftOut) {
    Load(IDLE + (R"({"id": 1, "name": "x"})"));
    const auto broken = Asset<DocumentHolder>::Load("broken");
    // The change is made in the loaded asset itself, so both loads below get the damaged one.
    const_cast<DocumentHolder&>(*broken.Get()).orvelBinary.resize(100);
    const auto load = [&](std::vector<Asset<DocumentHolder>> documents) {
        auto& other = engine->AddObject("other").Add<OrvelEngine>();
        other.orvelDocuments = std::move(documents);
        // Waits for the routine itself, since a document that can't be read may leave no action
        // name to wait for.
        const RoutineHandle loading = other.StartCoroutine(other.LoadDocuments());
        EXPECT_TRUE(engine->RunUntil([&] { return !loading->KeepWaiting(); }));
        other.Play("x");
        return other.GetActionName();
    };
    EXPECT_EQ(load({broken, player->orvelDocuments[0]}), "x");
    // Counted before the second load, which meets the same damage again.
    EXPECT_EQ(engine->Log().size(), 1U);
    EXPECT_EQ(load({broken}), "Idle") << "it goes on without any";
}

}
