#pragma once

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
