#include "data/records/LocalSaveBase.hpp"

#include "data/records/LocalSave.hpp"

void LocalSaveBase::Save(Callback onFinished) {
    if (isDirty)
        SaveBase::Save(std::move(onFinished));
    else
        onFinished();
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
