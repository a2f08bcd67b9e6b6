#pragma once

#include "data/records/SaveBase.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/records/Digest.hpp"

#include <filesystem>
#include <functional>

/// The files of records and design tables: JSON text with every byte inverted, in the app's data folder.
class LocalSave {
public:
    static std::string GetHash(std::string_view text) { return Md5Text(text); }
    /// Throws when the device has no folder for the app.
    static std::filesystem::path GetPersistentDataPath(const std::string& hash);

    /// Writes the values that the record has now. A write that fails is tried a few times; then it is logged, and the
    /// record is told.
    static void Save(SaveBase& record, Callback onFinish);
    /// Takes the previous copy in place of a damaged file.
    static void Load(SaveBase& record, Callback onFinish);
    static void Delete(const std::string& objName);

    /// Takes the text of a master file on a worker. Throws when it is no such file.
    using TakeMaster = std::function<void(const std::string& text)>;
    /// Stores a master file, which the data server sends compressed or as it stands, and tells how that ended. When it
    /// isn't accepted, the callback is dropped. The old one stays then, as on a full disk.
    static void MasterBinarySave(std::shared_ptr<const std::string> sent, const std::string& name, TakeMaster take,
                                 CallbackOf<Written> onFinish);
    /// Drops the callback when the file is lost or isn't accepted.
    static void MasterLoad(const std::string& name, TakeMaster take, Callback onFinish);
    /// For any thread. Throws when there is no such file.
    static std::string ReadText(const std::filesystem::path& path);

    static std::string EncryptTextToMemory(std::string text);
    static std::string DecryptTextFromMemory(std::string bytes);
};
