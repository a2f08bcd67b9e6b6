#include "devtools/EngineLogAppender.hpp"

#include <fstream>

EngineLogAppenderWithFile::EngineLogAppenderWithFile(std::filesystem::path logPath, std::shared_ptr<MediaIndex> index)
    : logPath(std::move(logPath)), index(std::move(index)) {
    SerializeLogMsg("\n");
}

void EngineLogAppenderWithFile::SerializeLogMsg(const std::string& log) {
    if (logPath.empty())
        return;
    const std::lock_guard lock(mutex);
    std::error_code unknown;
    const bool isNew = !std::filesystem::exists(logPath, unknown);
    std::ofstream file(logPath, std::ios::app);
    file << log + '\n';
    if (isNew && file && index)
        index->ScanFile(logPath);
}
