/*
 * Ties a record to its file: LocalSave does the reading and writing, and the routines wrap the
 * same calls for callers that wait instead of passing a callback.
 */
#include "data/records/SaveBase.hpp"

#include "data/records/LocalSave.hpp"

std::string SaveBase::Hash() const {
    return overrideHash.empty() ? LocalSave::GetHash(TypeName()) : overrideHash;
}

void SaveBase::OverrideHash(const std::string& name) {
    // Stored already hashed, so Hash returns it as it stands.
    overrideHash = LocalSave::GetHash(name);
}

void SaveBase::Load(Callback onFinished) {
    LocalSave::Load(*this, std::move(onFinished));
}

void SaveBase::Save(Callback onFinished) {
    LocalSave::Save(*this, std::move(onFinished));
}

Routine SaveBase::LoadProc() {
    Answer loaded;
    LocalSave::Load(*this, loaded.Hand());
    co_yield loaded;
}

Routine SaveBase::SaveProc(Callback callback) {
    Answer saved;
    LocalSave::Save(*this, saved.Hand());
    co_yield saved;
    callback();
}
