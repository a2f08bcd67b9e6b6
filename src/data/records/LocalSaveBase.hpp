#pragma once

#include "data/records/SaveBase.hpp"
#include "engine/records/Records.hpp"

/// A record of the device's own, which is written only when it has changed. All that changes it marks it, so whoever
/// wants the change on the device at once only says `Save()`, or waits for `SaveProc()`.
class LocalSaveBase : public SaveBase {
public:
    bool IsDirty() const { return isDirty; }

    /// Runs the callback within the call when there is nothing to write.
    void Save(Callback onFinished = {}) override;
    void Load(Callback onFinished) override;
    void Delete();
    /// As if new. The file stays as it is until the next save, of which none of its copies is left.
    void Reset() {
        Setting("{}");
        SetDirty();
        isReset = true;
    }

protected:
    void SetSaved(Written how) override;

    void SetDirty() { isDirty = true; }

    /// Sets a field and marks the record.
    template <class T>
    void Change(T& field, std::type_identity_t<T> value) {
        field = std::move(value);
        SetDirty();
    }

private:
    bool isDirty = false, isReset = false;
};

/// What each type of record gets from its FIELDS and its TYPE_NAME, after which its file is named.
template <class Self>
class LocalRecord : public LocalSaveBase {
public:
    std::string ToText() const override {
        return Json(JsonWriter().WriteFields(static_cast<const Self&>(*this))).ToPrettyString();
    }

protected:
    std::string TypeName() const override { return Self::TYPE_NAME; }
    Parser GetParser() const override {
        return [](const std::string& json) -> std::shared_ptr<const SaveBase> {
            const Json parsed = Json::Parse(json);
            const auto* const object = parsed.As<JsonObject>();
            if (!object)
                throw std::runtime_error("the file of a record holds no object");
            auto record = std::make_shared<Self>();
            JsonReader().ReadFields(*object, *record);
            return record;
        };
    }
    void Take(const SaveBase& parsed) override { static_cast<Self&>(*this) = static_cast<const Self&>(parsed); }
};
