/*
 * Keys each group's version by its lower-case name and "_": "StoryGroup" is found under
 * "storygroup_".
 */
#include "data/master/OriginalMasterVersion.hpp"

#include "engine/text/Ascii.hpp"

OriginalMasterVersion::Version& OriginalMasterVersion::Of(const std::string& group) {
    return data_[ToLower(group) + "_"];
}

// Entries and their sizes stay.
void OriginalMasterVersion::ClearVersions() {
    for (auto& [tag, version] : data_)
        version.version_ = 0;
}
