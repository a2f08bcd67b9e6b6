#include "devtools/EngineLogAppender.hpp"

#include <fstream>

EngineLogAppenderWithFile::EngineLogAppenderWithFile(std::filesystem::path logPath) : logPath(std::move(logPath)) {
    SerializeLogMsg("\n");
}

void EngineLogAppenderWithFile::SerializeLogMsg(const std::string& log) {
    if (logPath.empty())
        return;
    const std::lock_guard lock(mutex);
    std::ofstream(logPath, std::ios::app) << log + '\n';
}
