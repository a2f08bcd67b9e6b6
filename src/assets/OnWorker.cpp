#include "assets/OnWorker.hpp"

#include "engine/Application.hpp"
#include "engine/files/FileQueue.hpp"

Routine OnWorker(std::filesystem::path file, std::function<void()> work) {
    Answer done;
    Application::Current().GetFiles().Do(file, [file, work, hand = done.Hand()]() -> FileQueue::Then {
        Guard("work on " + file.filename().string(), work);
        return [hand] { hand(); };
    });
    co_yield done;
}
