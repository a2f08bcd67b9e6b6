#pragma once

#include "engine/core/SingletonComponent.hpp"

#include <deque>
#include <filesystem>
#include <mutex>

/// The last entries of a log. While it is written, all that come are also added to a file, which begins with those that
/// were there. Any thread may add entries.
class QvTextStream {
public:
    explicit QvTextStream(std::string name) : name(std::move(name)) {}

    void SetText(const std::string& text);
    /// The newest first, each with a line end.
    std::string GetText() const;
    /// The newest last.
    std::deque<std::string> Entries() const;

    /// Adds what is kept to the file, and keeps it no longer.
    void Write();
    /// Each time it is switched on a new file begins. Returns whether it is on.
    bool ToggleWriting();
    void StopWriting();

private:
    void BeginFile();
    void Append(const std::string& text) const;
    std::string TakeKept();

    const std::string name;
    mutable std::mutex mutex;
    std::deque<std::string> entries;
    std::filesystem::path outputPath;
    bool isWriting = false;
};

/// The logs of this run, for whoever looks for a fault on a player's device.
class QvLogManager : public SingletonComponent<QvLogManager> {
public:
    FIELDS()

    /// A line of the engine's log.
    void AddLog(const std::string& line);
    void AddErrorLog(const std::string& text) { errorLog.SetText(text); }
    /// Into a log of its own.
    void AddLog(int id, const std::string& text) {
        otherLogs.try_emplace(id, std::to_string(id)).first->second.SetText(text);
    }

    std::string GetLogText() const { return allLog.GetText(); }
    std::string GetErrorText() const { return errorLog.GetText(); }
    std::deque<std::string> Errors() const { return errorLog.Entries(); }
    std::string GetLogText(int id) const;

    void WriteToLogAll() { allLog.Write(); }
    bool WritingToLog() { return allLog.ToggleWriting(); }
    bool WritingToErrorLog() { return errorLog.ToggleWriting(); }
    bool WritingToOtherLog(int id);
    void StopWritingToLog();

private:
    QvTextStream allLog{"Log_All"}, errorLog{"Log_Error"};
    std::map<int, QvTextStream> otherLogs;
};
