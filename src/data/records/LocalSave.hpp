#pragma once

#include "data/records/SaveBase.hpp"

#include <filesystem>

/// The files of records: JSON text with every byte inverted, in the app's data folder.
class LocalSave {
public:
    /// The MD5 of the text, in 32 lower-case digits.
    static std::string GetHash(std::string_view text);
    /// Throws when the device has no folder for the app.
    static std::filesystem::path GetPersistentDataPath(const std::string& hash);

    /// Writes the values that the record has now. A write that fails is tried a few times; then it is logged, and the
    /// record is told.
    static void Save(SaveBase& record, Callback onFinish);
    /// Takes the previous copy in place of a damaged file.
    static void Load(SaveBase& record, Callback onFinish);
    static void Delete(const std::string& objName);

    static std::string EncryptTextToMemory(std::string text);
    static std::string DecryptTextFromMemory(std::string bytes);
};
