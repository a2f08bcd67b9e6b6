#pragma once

#include "data/records/LocalSave.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <fstream>

/// The file of a record such as "LocalSaveData+Common".
inline std::string FileOf(const TemporaryFolder& folder, const char* type) {
    return (folder.Path() / LocalSave::GetHash(type)).string();
}

inline std::string ReadText(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return LocalSave::DecryptTextFromMemory({std::istreambuf_iterator<char>(file), {}});
}

inline void WriteText(const std::string& path, const std::string& text) {
    std::ofstream(path, std::ios::binary) << LocalSave::EncryptTextToMemory(text);
}

/// A run of the app with its records. Another one over the same folder, once this has gone, is the next start.
class Phone : public TestEngine {
public:
    explicit Phone(const std::filesystem::path& folder) : records(AddObject("records").Add<LocalSaveData>()) {
        GetApplication().GetDevice().dataFolder = folder;
    }

    LocalSaveData& Records() { return records; }

    /// Until the files' work is done and answered.
    void Settle() {
        if (!Pending::WaitForAll(std::chrono::seconds(60)))
            throw std::runtime_error("the files' work doesn't end");
        Run(1);
    }

    /// How often the callback ran.
    int Save(LocalSaveBase& record) {
        int calls = 0;
        record.SaveBase::Save(Free([&calls] { calls++; })); // also when nothing has changed
        Settle();
        return calls;
    }
    SaveBase::FileState Load(SaveBase& record) {
        record.Load({});
        Settle();
        return record.GetFileState();
    }

private:
    LocalSaveData& records;
};
