#pragma once

#include "engine/core/Fields.hpp"

#include <cstdint>
#include <map>
#include <string>

/// The versions of the design tables: what the data server has, or what this device has of it.
struct OriginalMasterVersion {
    struct Version {
        std::int32_t version_ = 0; // 0: unknown
        std::int64_t size_ = 0;    // of the download, in bytes
        FIELDS(version_, size_)
    };

    static constexpr const char* SERVER_FILE = "OriginalMasterVersion";
    static constexpr const char* LOCAL_FILE = "OriginalLocalVersion";

    std::map<std::string, Version> data_;
    FIELDS(data_)

    /// Of all tables together.
    Version& masterversion() { return data_["masterversion_"]; }

    /// Of a group by its name, such as "StoryGroup".
    Version& Of(const std::string& group);
};
