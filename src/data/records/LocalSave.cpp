#include "data/records/LocalSave.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/FileQueue.hpp"
#include "engine/records/Compression.hpp"

#include <algorithm>
#include <thread>

namespace {

constexpr int WRITE_TRIES = 3;
constexpr std::chrono::milliseconds BETWEEN_TRIES{20};

Written Write(const SafeFile& file, const std::string& bytes, bool keepsPrevious) {
    for (int tries = 1;; tries++) {
        const Written written = TryToWrite([&] { file.Replace(bytes, keepsPrevious); });
        if (written == Written::Well || tries == WRITE_TRIES)
            return written;
        std::this_thread::sleep_for(BETWEEN_TRIES);
    }
}

struct Loaded {
    std::vector<std::shared_ptr<const SaveBase>> copies; // that could be read, the newest first
    bool isAnyDamaged = false;
};

Loaded Read(const SafeFile& file, SaveBase::Parser parse) {
    Loaded loaded;
    for (const auto read : {&SafeFile::Read, &SafeFile::ReadPrevious}) {
        const bool isReadable = Guard("loading a record", [&] {
            if (const std::optional<std::string> bytes = (file.*read)())
                loaded.copies.push_back(parse(LocalSave::DecryptTextFromMemory(*bytes)));
        });
        loaded.isAnyDamaged |= !isReadable;
    }
    if (loaded.isAnyDamaged && loaded.copies.empty())
        Guard("setting a damaged record aside", [&] { file.SetAside(); });
    return loaded;
}

}

std::filesystem::path LocalSave::GetPersistentDataPath(const std::string& hash) {
    const std::filesystem::path& folder = Application::Current().GetDevice().dataFolder;
    if (folder.empty())
        throw std::runtime_error("the device has no folder for the app's data");
    return folder / hash;
}

void LocalSave::Save(SaveBase& record, Callback onFinish) {
    const Written begun = TryToWrite([&] { // the first secret writes its key
        const std::filesystem::path path = GetPersistentDataPath(record.Hash());
        const std::string bytes = EncryptTextToMemory(record.ToText());
        record.SetSaved(Written::Well); // a change that comes while the worker writes is one for the next save
        Application::Current().GetFiles().DoFirst(
            path, [path, bytes, &record, life = record.Life(), onFinish]() -> FileQueue::Then {
                const Written written = Write(SafeFile(path), bytes, true);
                return [written, &record, life, onFinish] {
                    if (written != Written::Well && !life.expired())
                        record.SetSaved(written);
                    onFinish();
                };
            });
    });
    if (begun == Written::Well)
        return;
    record.SetSaved(begun);
    onFinish();
}

void LocalSave::Load(SaveBase& record, Callback onFinish) {
    FileQueue& files = Application::Current().GetFiles();
    const bool hasFolder = !Application::Current().GetDevice().dataFolder.empty();
    const std::filesystem::path path = hasFolder ? GetPersistentDataPath(record.Hash()) : "";
    if (!hasFolder || (!files.IsBusy(path) && !SafeFile(path).Exists())) {
        record.fileState = SaveBase::FileState::Missing;
        onFinish();
        return;
    }
    const auto read = [path, parse = record.GetParser(), &record, life = record.Life(), onFinish]() -> FileQueue::Then {
        const Loaded loaded = Read(SafeFile(path), parse);
        return [loaded, &record, life, onFinish] {
            if (!life.expired()) {
                const auto whole =
                    std::ranges::find_if(loaded.copies, [](const auto& copy) { return copy->IsWhole(); });
                const bool isWhole = whole != loaded.copies.end();
                if (!loaded.copies.empty())
                    record.Take(isWhole ? **whole : *loaded.copies.front());
                if (!isWhole && loaded.isAnyDamaged) // what is missing may stand in the damaged copy
                    record.fileState = SaveBase::FileState::Damaged;
                else
                    record.fileState = loaded.copies.empty() ? SaveBase::FileState::Missing : SaveBase::FileState::Read;
            }
            onFinish();
        };
    };
    files.DoFirst(path, read);
}

void LocalSave::Delete(const std::string& objName) {
    if (Application::Current().GetDevice().dataFolder.empty())
        return;
    const std::filesystem::path path = GetPersistentDataPath(GetHash(objName));
    Application::Current().GetFiles().DoFirst(path, [path]() -> FileQueue::Then {
        SafeFile(path).Delete();
        return {};
    });
}

void LocalSave::MasterBinarySave(std::shared_ptr<const std::string> sent, const std::string& name, TakeMaster take,
                                 CallbackOf<Written> onFinish) {
    const std::filesystem::path path = GetPersistentDataPath(GetHash(name));
    Application::Current().GetFiles().Do(path, [path, sent, take, onFinish]() -> FileQueue::Then {
        const std::string bytes = Inflate(*sent).value_or(*sent);
        take(DecryptTextFromMemory(bytes));
        return [onFinish, written = Write(SafeFile(path), bytes, false)] { onFinish(written); };
    });
}

void LocalSave::MasterLoad(const std::string& name, TakeMaster take, Callback onFinish) {
    const std::filesystem::path path = GetPersistentDataPath(GetHash(name));
    Application::Current().GetFiles().Do(path, [path, take, onFinish]() -> FileQueue::Then {
        take(ReadText(path));
        return [onFinish] { onFinish(); };
    });
}

std::string LocalSave::ReadText(const std::filesystem::path& path) {
    std::optional<std::string> bytes = SafeFile(path).Read();
    if (!bytes)
        throw std::runtime_error("no file " + path.filename().string());
    return DecryptTextFromMemory(std::move(*bytes));
}

std::string LocalSave::EncryptTextToMemory(std::string text) {
    std::ranges::transform(text, text.begin(), [](char byte) { return static_cast<char>(~byte); });
    return text;
}

std::string LocalSave::DecryptTextFromMemory(std::string bytes) {
    return EncryptTextToMemory(std::move(bytes));
}
