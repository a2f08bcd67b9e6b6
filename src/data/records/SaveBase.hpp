#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"
#include "engine/files/SafeFile.hpp"

#include <memory>
#include <string>

/// A record with a file of its own in the app's data folder.
class SaveBase {
public:
    enum class FileState {
        Unread,
        Missing,
        Damaged, // neither the file nor its previous copy can be read: that is no new device
        Read,
    };
    /// Makes a new record of one type from JSON text, on any thread. Throws when the text is malformed.
    using Parser = std::shared_ptr<const SaveBase> (*)(const std::string& json);

    SaveBase() = default;
    SaveBase(const SaveBase&) {} // values are copied, what ties a record to its file is not
    SaveBase& operator=(const SaveBase&) { return *this; }
    virtual ~SaveBase() = default;

    /// The name of the file: the MD5 of the type's name, or of the one that overrides it.
    std::string Hash() const;
    void OverrideHash(const std::string& name);

    /// Takes the values of the JSON text. Throws when it is malformed, and changes nothing then.
    void Setting(const std::string& json) { Take(*GetParser()(json)); }
    virtual std::string ToText() const = 0;

    /// The callbacks run on the main thread, after a failure too. That of a load without a file runs within the call.
    virtual void Load(Callback onFinished);
    virtual void Save(Callback onFinished = {});

    /// These end with the file's work, also when nothing has changed. Neither needs the record after its first step.
    Routine LoadProc();
    Routine SaveProc(Callback callback = {});

    /// What the last load found.
    FileState GetFileState() const { return fileState; }
    /// The last save came to nothing: the file still holds what was there before.
    bool HasSaveFailed() const { return saved != Written::Well; }
    /// The text that tells the player why.
    const char* SaveErrorId() const { return saved == Written::DiskIsFull ? "GEN_0300" : "GEN_0310"; }

protected:
    friend class LocalSave;

    virtual std::string TypeName() const = 0;
    virtual Parser GetParser() const = 0;
    virtual void Take(const SaveBase& parsed) = 0;

    /// False when the values can't be all that was written, although the file could be read. The previous copy is taken
    /// then, if that is whole.
    virtual bool IsWhole() const { return true; }

    /// Well when a write begins, with the values of that moment.
    virtual void SetSaved(Written how) { saved = how; }

    /// Expires with the record, which may go while its file is worked on.
    std::weak_ptr<const void> Life() const { return life; }

private:
    std::string overrideHash;
    FileState fileState = FileState::Unread;
    Written saved = Written::Well;
    const std::shared_ptr<const char> life = std::make_shared<const char>();
};
