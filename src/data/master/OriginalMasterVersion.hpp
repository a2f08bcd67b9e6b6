#pragma once

#include "data/records/LocalSaveBase.hpp"

#include <cstdint>
#include <map>
#include <string>

/// The versions of the design tables: what the data server has, or what this device has of it.
class OriginalMasterVersion : public LocalRecord<OriginalMasterVersion> {
public:
    static constexpr const char* TYPE_NAME = "OriginalMasterVersion";
    static constexpr const char* LOCAL_NAME = "OriginalLocalVersion"; // of the device's own

    struct Version {
        std::int32_t version_ = 0; // 0: unknown
        std::int64_t size_ = 0;    // of the download, in bytes
        FIELDS(version_, size_)
    };
    FIELDS(data_)

    /// Of all tables together.
    Version& masterversion() { return data_["masterversion_"]; }

    /// Of a group by its name, such as "StoryGroup".
    Version& Of(const std::string& group);

    /// As if nothing were known.
    void ClearVersions();

private:
    std::map<std::string, Version> data_;
};
