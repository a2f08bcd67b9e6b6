#include "assets/OnWorker.hpp"

#include "engine/Application.hpp"
#include "engine/files/FileQueue.hpp"

Routine OnWorker(std::filesystem::path file, std::function<void()> work) {
    Answer done;
    OnWorker(file, std::move(work), done.Hand());
    co_yield done;
}

void OnWorker(const std::filesystem::path& file, std::function<void()> work, Callback onFinish) {
    Application::Current().GetFiles().Do(
        file, [file, work = std::move(work), onFinish = std::move(onFinish)]() -> FileQueue::Then {
            Guard("work on " + file.filename().string(), work);
            return [onFinish] { onFinish(); };
        });
}
