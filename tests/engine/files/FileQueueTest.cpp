#include "engine/files/FileQueue.hpp"
#include "support/engine/TestEngine.hpp"

#include <atomic>
#include <gtest/gtest.h>
#include <latch>
#include <numeric>
#include <semaphore>

namespace {

/// Runs what the workers hand back at once, one at a time.
struct Answers {
    std::mutex mutex;

    FileQueue MakeQueue() {
        return FileQueue([this](FileQueue::Then then) {
            const std::lock_guard lock(mutex);
            then();
        });
    }
};

TEST(FileQueue, ItsWorkHasTheApplicationToTheLast) {
    bool isThere = false;
    {
        TestEngine engine;
        engine.GetApplication().GetFiles().Do("model", [&]() -> FileQueue::Then {
            std::this_thread::sleep_for(std::chrono::milliseconds(50)); // the application ends meanwhile
            isThere = Application::Current().GetAssets() != nullptr;
            return {};
        });
    }
    EXPECT_TRUE(isThere);
}

TEST(FileQueue, WorksOnEachFileInOrderAndFinishesBeforeItEnds) {
    constexpr int FILES = 9, TASKS = 300;
    Answers answers;
    std::array<std::vector<int>, FILES> done;
    std::array<std::atomic<int>, FILES> workers{};
    {
        FileQueue queue = answers.MakeQueue();
        for (int task = 0; task < TASKS; task++)
            for (std::size_t file = 0; file < FILES; file++)
                queue.Do(std::to_string(file), [&, file, task]() -> FileQueue::Then {
                    EXPECT_EQ(workers[file]++, 0) << "two workers on one file";
                    std::this_thread::yield();
                    workers[file]--;
                    return [&, file, task] { done[file].push_back(task); };
                });
    }
    std::vector<int> inOrder(TASKS);
    std::iota(inOrder.begin(), inOrder.end(), 0);
    for (const std::vector<int>& tasks : done)
        EXPECT_EQ(tasks, inOrder);
}

TEST(FileQueue, BeginsWithWhatIsUrgent) {
    constexpr int WORKERS = FileQueue::WORKERS;
    Answers answers;
    std::vector<std::string> order;
    std::counting_semaphore<WORKERS> mayGoOn(0);
    std::latch isFull(WORKERS), isOver(2);
    FileQueue queue = answers.MakeQueue();
    for (int i = 0; i < WORKERS; i++)
        queue.Do("picture" + std::to_string(i), [&]() -> FileQueue::Then {
            isFull.count_down();
            mayGoOn.acquire();
            return {};
        });
    isFull.wait();
    const auto note = [&](const std::string& name) {
        return [&, name]() -> FileQueue::Then {
            order.push_back(name);
            isOver.count_down();
            return {};
        };
    };
    queue.Do("face", note("face"));
    queue.DoFirst("save", note("save"));
    mayGoOn.release();
    isOver.wait();
    EXPECT_EQ(order, (std::vector<std::string>{"save", "face"}));
    mayGoOn.release(WORKERS - 1);
}

TEST(FileQueue, GoesOnAfterWorkThatThrows) {
    Answers answers;
    bool isDone = false;
    {
        FileQueue queue = answers.MakeQueue();
        queue.Do("file", []() -> FileQueue::Then { throw std::runtime_error("broken"); });
        queue.Do("file", [&]() -> FileQueue::Then { return [&] { isDone = true; }; });
    }
    EXPECT_TRUE(isDone);
}

}
