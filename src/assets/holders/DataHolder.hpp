#pragma once

#include "assets/holders/HolderBase.hpp"
#include "engine/format/Format.hpp"

/// Holds data of one class by number. Each lies in a bundle of its own, and the number tells its path.
template <class T>
class DataHolder : public HolderBase {
public:
    FIELDS()

    void AddAsset(std::int32_t id, Callback onFinish) { Load(DATA, id, SourceOf<T>(PathOf(id)), std::move(onFinish)); }
    /// Absent when it isn't held.
    std::shared_ptr<const T> GetAsset(std::int32_t id) const { return Get<T>(DATA, id).Get(); }
    void DisposeAsset(std::int32_t id) { Dispose(DATA, id, PathOf(id)); }

protected:
    static constexpr int DATA = 0; // a tag

    virtual std::string PathOf(std::int32_t id) const = 0;
};
