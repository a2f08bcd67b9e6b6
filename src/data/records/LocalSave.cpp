#include "data/records/LocalSave.hpp"

#include "engine/Application.hpp"
#include "engine/files/SafeFile.hpp"

#include <algorithm>
#include <array>
#include <openssl/evp.h>
#include <thread>

namespace {

constexpr int WRITE_TRIES = 3;
constexpr std::chrono::milliseconds BETWEEN_TRIES{20};

/// False when every try failed.
bool Write(const SafeFile& file, const std::string& bytes) {
    const auto writeOnce = [&] { return Guard("saving a record", [&] { file.Replace(bytes); }); };
    for (int tries = 1; !writeOnce(); tries++) {
        if (tries == WRITE_TRIES)
            return false;
        std::this_thread::sleep_for(BETWEEN_TRIES);
    }
    return true;
}

struct Loaded {
    SaveBase::FileState state = SaveBase::FileState::Missing;
    std::shared_ptr<const SaveBase> values;
};

Loaded Read(const SafeFile& file, SaveBase::Parser parse) {
    Loaded loaded;
    for (const auto read : {&SafeFile::Read, &SafeFile::ReadPrevious}) {
        const bool isReadable = Guard("loading a record", [&] {
            if (const std::optional<std::string> bytes = (file.*read)())
                loaded = {SaveBase::FileState::Read, parse(LocalSave::DecryptTextFromMemory(*bytes))};
        });
        if (loaded.values)
            return loaded;
        if (!isReadable)
            loaded.state = SaveBase::FileState::Damaged;
    }
    if (loaded.state == SaveBase::FileState::Damaged)
        Guard("setting a damaged record aside", [&] { file.SetAside(); });
    return loaded;
}

}

std::string LocalSave::GetHash(std::string_view text) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
    std::size_t size = 0;
    if (EVP_Q_digest(nullptr, "MD5", nullptr, text.data(), text.size(), digest.data(), &size) != 1)
        throw std::runtime_error("this system can't compute an MD5");
    std::string digits;
    for (std::size_t i = 0; i < size; i++)
        for (const int digit : {digest[i] >> 4, digest[i] & 15})
            digits += "0123456789abcdef"[digit];
    return digits;
}

std::filesystem::path LocalSave::GetPersistentDataPath(const std::string& hash) {
    const std::filesystem::path& folder = Application::Current().GetDevice().dataFolder;
    if (folder.empty())
        throw std::runtime_error("the device has no folder for the app's data");
    return folder / hash;
}

void LocalSave::Save(SaveBase& record, Callback onFinish) {
    const bool isStarted = Guard("saving a record", [&] {
        const std::filesystem::path path = GetPersistentDataPath(record.Hash());
        const std::string bytes = EncryptTextToMemory(record.ToText());
        record.SetSaved(true); // a change that comes while the worker writes is one for the next save
        Application::Current().GetFiles().Do(
            path, [path, bytes, &record, life = record.Life(), onFinish]() -> FileQueue::Then {
                const bool isWritten = Write(SafeFile(path), bytes);
                return [isWritten, &record, life, onFinish] {
                    if (!isWritten && !life.expired())
                        record.SetSaved(false);
                    onFinish();
                };
            });
    });
    if (isStarted)
        return;
    record.SetSaved(false);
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
                record.fileState = loaded.state;
                if (loaded.values)
                    record.Take(*loaded.values);
            }
            onFinish();
        };
    };
    files.Do(path, read);
}

void LocalSave::Delete(const std::string& objName) {
    if (Application::Current().GetDevice().dataFolder.empty())
        return;
    const std::filesystem::path path = GetPersistentDataPath(GetHash(objName));
    Application::Current().GetFiles().Do(path, [path]() -> FileQueue::Then {
        SafeFile(path).Delete();
        return {};
    });
}

std::string LocalSave::EncryptTextToMemory(std::string text) {
    std::ranges::transform(text, text.begin(), [](char byte) { return static_cast<char>(~byte); });
    return text;
}

std::string LocalSave::DecryptTextFromMemory(std::string bytes) {
    return EncryptTextToMemory(std::move(bytes));
}
