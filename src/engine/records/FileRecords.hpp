#pragma once

#include "engine/core/Log.hpp"
#include "engine/core/LogPlace.hpp"
#include "engine/core/Within.hpp"
#include "engine/files/Content.hpp"
#include "engine/records/Records.hpp"

/// What people have written in a file of the content, as a record or as it is. Throws when it is malformed, and
/// names the file.
template <class T>
T FromFile(const Content& content, const std::string& path) {
    const std::string text = content.Read(path);
    return Within(path, [&text] { return FromJsonText<T>(text); });
}

/// What stands in a file by its name. Entries that can't be read are logged, and left out.
template <class T>
struct Readable : std::map<std::string, T> {
    void FromJson(const Json& written) {
        std::map<std::string, Json> entries;
        JsonReader().Read(written, entries);
        for (const auto& [name, entry] : entries)
            Guard(name, [&] {
                T read{};
                JsonReader().Read(entry, read);
                this->emplace(name, std::move(read));
            });
    }
};

/// A list of such entries. The log calls them by their name, or as they are written where they have none.
template <class T>
struct ReadableList : std::vector<T> {
    using std::vector<T>::vector;

    void FromJson(const Json& written) {
        const auto* const entries = written.As<JsonArray>();
        if (!entries)
            throw std::runtime_error("no list, but " + written.ToString());
        for (const Json& entry : *entries)
            try {
                T read{};
                JsonReader().Read(entry, read);
                this->push_back(std::move(read));
            } catch (const std::exception&) {
                const auto* const object = entry.As<JsonObject>();
                const Json* const name = object ? object->Find("name") : nullptr;
                LogException((name ? *name : entry).ToString());
            }
    }
};
