#include "data/master/OriginalMasterVersion.hpp"

#include <algorithm>
#include <cctype>

OriginalMasterVersion::Version& OriginalMasterVersion::Of(const std::string& group) {
    std::string tag = group + "_";
    std::ranges::transform(tag, tag.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    return data_[tag];
}

void OriginalMasterVersion::ClearVersions() {
    for (auto& [tag, version] : data_)
        version.version_ = 0;
}
