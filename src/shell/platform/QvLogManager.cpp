#include "shell/platform/QvLogManager.hpp"

#include "data/TimeFunction.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

#include <fstream>

void QvTextStream::SetText(const std::string& text) {
    constexpr std::size_t MOST = 15;
    const std::lock_guard lock(mutex);
    entries.push_back(text);
    if (entries.size() > MOST)
        entries.pop_front();
    if (isWriting)
        Append(text);
}

std::string QvTextStream::GetText() const {
    const std::lock_guard lock(mutex);
    std::string text;
    for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry)
        text += *entry + "\n";
    return text;
}

std::deque<std::string> QvTextStream::Entries() const {
    const std::lock_guard lock(mutex);
    return entries;
}

void QvTextStream::BeginFile() {
    const Device& device = Application::Current().GetDevice();
    const DateTime now = TimeFunction::LocalDateTime(TimeFunction::FromUnixTime(device.clock.now()));
    outputPath = device.dataFolder / ("_App_" + name + now.ToString("_yyyyMMdd_HHmmss") + ".txt");
}

/// Under the lock. A device without room only loses the file.
void QvTextStream::Append(const std::string& text) const {
    constexpr const char* UTF8_MARK = "\xEF\xBB\xBF";
    std::ofstream file(outputPath, std::ios::app);
    file << (file.tellp() == 0 ? UTF8_MARK : "") << text << '\n';
}

/// What was kept stands apart from what comes line by line.
std::string QvTextStream::TakeKept() {
    std::string text;
    for (const std::string& entry : std::exchange(entries, {}))
        text += entry + "\n\n";
    return text;
}

void QvTextStream::Write() {
    const std::lock_guard lock(mutex);
    if (outputPath.empty())
        BeginFile();
    if (!entries.empty())
        Append(TakeKept());
}

bool QvTextStream::ToggleWriting() {
    const std::lock_guard lock(mutex);
    isWriting = !isWriting;
    if (isWriting) {
        BeginFile();
        Append(TakeKept());
    }
    return isWriting;
}

void QvTextStream::StopWriting() {
    const std::lock_guard lock(mutex);
    isWriting = false;
}

/// What the engine catches names the type of the exception.
void QvLogManager::AddLog(const std::string& line) {
    // as types and words for what was thrown have them
    constexpr std::array ERRORS{"std::", "xception", "_error", "NullReference", "WrongKind"};
    allLog.SetText(line);
    if (std::ranges::any_of(ERRORS, [&](const char* sign) { return line.find(sign) != line.npos; }))
        errorLog.SetText(line);
}

std::string QvLogManager::GetLogText(int id) const {
    const auto log = otherLogs.find(id);
    return log == otherLogs.end() ? "" : log->second.GetText();
}

bool QvLogManager::WritingToOtherLog(int id) {
    const auto log = otherLogs.find(id);
    return log != otherLogs.end() && log->second.ToggleWriting();
}

void QvLogManager::StopWritingToLog() {
    allLog.StopWriting();
    errorLog.StopWriting();
    for (auto& [id, log] : otherLogs)
        log.StopWriting();
}
