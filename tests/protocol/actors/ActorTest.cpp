/*
 * Tests logging, actors, mailboxes, thread groups and state machines with real threads. A test
 * sends messages or sets timers, and the work on the other threads adds to a Tally, on which the
 * test waits with Reaches before it goes on. Log lines are caught with LogLines where refusals or
 * exceptions should leave a trace. Lists that an actor fills are compared after its ThreadGroup
 * has gone out of scope.
 */
#include "protocol/actors/FSM.hpp"
#include "support/protocol/LogLines.hpp"
#include "support/protocol/Waiting.hpp"

#include <gtest/gtest.h>

#include <stdexcept>

namespace Quillet::Runtime::Actors {

namespace {

using std::chrono::milliseconds;

TEST(Logger, FillsItsFormatsAndSurvivesItsAppenders) {
    struct Broken : LogAppender {
        std::string Signature() const override { return "Broken"; }
        void DispatchEvent(const LogEvent&) override { throw std::runtime_error("no paper"); }
    };
    // The second listener takes the place of the first, which is why the first must have heard
    // nothing at the end.
    const auto replaced = LogLines::Listen(), lines = LogLines::Listen();
    Logger::AddAppender(std::make_shared<Broken>());
    Logger::Debug("unheard");
    Logger::Warn("{0} of {1}", {1, "two"});
    // The debug line is absent, and the appender's exception becomes a line of its own instead of
    // reaching whoever called Warn.
    EXPECT_EQ(lines->Take(), (std::vector<std::string>{"1 of two", "std::runtime_error: no paper"}));
    EXPECT_TRUE(replaced->Take().empty());

    // Has the same signature as Broken and so replaces it; otherwise later tests would find its
    // exception among their lines.
    struct Mended : LogAppender {
        std::string Signature() const override { return "Broken"; }
        void DispatchEvent(const LogEvent&) override {}
    };
    Logger::AddAppender(std::make_shared<Mended>());
}

/// Writes down the numbers that it is told; 0 is one too many for it.
struct Recorder : Actor {
    Matcher Receive(const ActorPtr& sender, const std::any& message) override {
        return Match(message).Case<int>([&](int number) {
            // Thrown before anything is written down, so a 0 leaves no trace in the lists.
            if (number == 0)
                throw std::invalid_argument("zero");
            numbers.push_back(number);
            senders.push_back(sender);
            handled.Add();
        });
    }
    void PostStop() override { stopped.Add(); }

    std::vector<int> numbers;
    std::vector<ActorPtr> senders;
    // Shared between the actor's thread and the test, which can wait on them, unlike the plain
    // vectors above.
    Tally handled, stopped;
};

TEST(Actor, HandlesWhatCameBeforeThePoisonPill) {
    const auto lines = LogLines::Listen();
    const auto recorder = std::make_shared<Recorder>();
    {
        // The block ends the thread group before the recorder's vectors are read.
        ThreadGroup threads;
        const ActorPtr actor = ActorSystem::ActorOf(threads, recorder);
        actor->Tell(1);
        // The exception must not end the actor: the 2 that is sent later still has to arrive. The
        // text and the Timeout between them fit no case and are passed over as well.
        actor->Tell(actor, 0);
        actor->Tell(std::string("nobody understands"));
        actor->Tell(ActorControlMessage::Timeout);
        actor->Tell(actor, 2);
        actor->Tell(ActorControlMessage::PoisonPill);
        // Comes after the pill and must not be recorded.
        actor->Tell(3);
        ASSERT_TRUE(recorder->stopped.Reaches(1));
        // Throws away what was logged so far, so that the next line count concerns just the second
        // pill.
        lines->Take();
        actor->Tell(ActorControlMessage::PoisonPill);
        ASSERT_EQ(lines->Take().size(), 1U);
    }
    EXPECT_EQ(recorder->numbers, (std::vector{1, 2}));
    // A message told without a sender comes from the main context, one told with the actor comes
    // from the actor itself.
    EXPECT_EQ(recorder->senders, (std::vector<ActorPtr>{ActorSystem::MainContext(), recorder->Self()}));
    // The second pill was logged but didn't stop the actor again.
    EXPECT_EQ(recorder->stopped.Count(), 1);
}

TEST(Mailbox, AFrozenOneRefusesAndLetsGoWhoWaits) {
    const auto lines = LogLines::Listen();
    Mailbox<InnerMessage> mailbox;
    ThreadGroup threads;
    Tally released;
    threads.Start([&] {
        // Adds one for each time that mail is found, and one more after the loop when the mailbox
        // lets the thread go. The first message therefore makes 1 and freezing makes 2.
        while (mailbox.BlockPeek())
            released.Add();
        released.Add();
    });
    mailbox.Post({nullptr, 1});
    ASSERT_TRUE(released.Reaches(1));
    mailbox.Freeze(true);
    ASSERT_TRUE(released.Reaches(2));
    mailbox.Post({nullptr, 2});
    // The refused message is described by its sender, which is null and leaves nothing before the
    // comma, and by the type of its content.
    EXPECT_EQ(lines->Take(), std::vector<std::string>{"Ignore posting:InnerMessage(,int)"});
    mailbox.Freeze(false);
    // Empty after thawing: the first message was taken by the thread, and the second wasn't kept
    // for later.
    EXPECT_FALSE(mailbox.Peek());
}

// Stays in state 1 and counts texts: "once" separately, any other text under again. Messages that
// aren't texts fit no case and end up in whenUnhandled.
struct Clock : FSM<int> {
    Clock() {
        StartWith(1);
        When(1, [this](const ActorPtr& sender, const std::any& message) {
            return Match(message).Case<std::string>([&](const std::string& text) {
                // What a timer sends has the actor itself as its sender.
                EXPECT_EQ(sender, Self());
                (text == "once" ? once : again).Add();
            });
        });
        whenUnhandled = [this](const ActorPtr&, const std::any& message) {
            other.Add();
            return Match(message);
        };
    }
    Tally once, again, other;
};

TEST(ThreadGroup, SurvivesWhatItsWorkThrows) {
    std::vector<std::string> lines;
    const LogSink outer = SetLogSink([&lines](const std::string& line) { lines.push_back(line); });
    // The group is a temporary and ends with this statement, before the old sink is put back, so
    // the line is caught by the sink above.
    ThreadGroup().Start([] { throw std::runtime_error("nobody listens"); });
    SetLogSink(outer);
    EXPECT_EQ(lines.size(), 1u);
}

TEST(FSM, TimersFireUntilTheyAreReplacedOrCancelled) {
    LogLines::Listen();
    ThreadGroup threads;
    const auto clock = std::make_shared<Clock>();
    const ActorPtr actor = ActorSystem::ActorOf(threads, clock);
    // Would ring after a minute. Setting "one" again on the next line replaces it, as timers are
    // known by their names.
    clock->SetTimer("one", std::string("never"), milliseconds(60000), false);
    clock->SetTimer("one", std::string("once"), milliseconds(1), false);
    clock->SetTimer("two", std::string("again"), milliseconds(1), true);
    EXPECT_TRUE(clock->once.Reaches(1));
    EXPECT_TRUE(clock->again.Reaches(3));
    clock->SetTimer("one", std::string("once"), milliseconds(1), false);
    EXPECT_TRUE(clock->once.Reaches(2)) << "the elapsed timer has taken its successor with it";
    clock->CancelTimer("two");
    // No timer has this name; cancelling it must do no harm.
    clock->CancelTimer("three");
    // Serves as a marker: messages are handled in order, so once it has been counted, the rings
    // that were waiting before it have been too. The count read next should then stay the same,
    // although the timer used to ring each millisecond.
    actor->Tell(1);
    EXPECT_TRUE(clock->other.Reaches(1));
    const int rings = clock->again.Count();
    std::this_thread::sleep_for(milliseconds(10));
    EXPECT_EQ(clock->again.Count(), rings);
    actor->Tell(ActorControlMessage::PoisonPill);
}

}
}
