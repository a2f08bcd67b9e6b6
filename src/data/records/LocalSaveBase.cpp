#include "data/records/LocalSaveBase.hpp"

#include "data/records/LocalSave.hpp"

#include <utility>

void LocalSaveBase::Save(Callback onFinished) {
    if (!isDirty)
        return onFinished();
    if (std::exchange(isReset, false))
        Delete();
    SaveBase::Save(std::move(onFinished));
}

void LocalSaveBase::Load(Callback onFinished) {
    SaveBase::Load(Free([this, life = Life(), onFinished] {
        if (!life.expired())
            isDirty = false;
        onFinished();
    }));
}

void LocalSaveBase::Delete() {
    LocalSave::Delete(TypeName());
}
