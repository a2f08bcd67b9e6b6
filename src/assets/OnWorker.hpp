#pragma once

#include "engine/core/Routine.hpp"

#include <filesystem>
#include <functional>

/// Runs on a worker, after all earlier work on the file. An exception is logged.
Routine OnWorker(std::filesystem::path file, std::function<void()> work);
/// Beside other work. The callback runs when it is done.
void OnWorker(const std::filesystem::path& file, std::function<void()> work, Callback onFinish);
