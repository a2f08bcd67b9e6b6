#include "data/records/LocalSaveBase.hpp"

#include "data/records/LocalSave.hpp"

#include <utility>

void LocalSaveBase::Save(Callback onFinished) {
    if (!isDirty)
        return onFinished();
    SaveBase::Save(std::move(onFinished));
}

void LocalSaveBase::Load(Callback onFinished) {
    SaveBase::Load(Free([this, life = Life(), onFinished] {
        if (!life.expired())
            isDirty = false;
        onFinished();
    }));
}

void LocalSaveBase::SetSaved(Written how) {
    SaveBase::SetSaved(how);
    isDirty = how != Written::Well;
    if (!isDirty && std::exchange(isReset, false)) // the write that begins comes after it
        Delete();
}

void LocalSaveBase::Delete() {
    LocalSave::Delete(TypeName());
}
