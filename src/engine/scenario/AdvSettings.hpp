#pragma once

#include "engine/math/Vector.hpp"
#include "engine/records/EnumNames.hpp"

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

// What scenarios call by a label. One list of each serves all of them.

/// Something that is shown.
struct AdvGraphic {
    std::string label;
    std::string fileType; // how it is shown: there is a template of this name
    std::string id;       // the picture, or whom it shows
    int faceNo = 0;
    std::optional<Vector2> maskSize, imageSize; // those of the picture when absent
    Vector3 imageOffset;
    Vector2 localScale{1, 1};
    std::string color = "#FFFFFFFF";
    FIELDS(label, fileType, id, faceNo, maskSize, imageSize, imageOffset, localScale, color)
};

/// Something that is heard.
struct AdvSound {
    enum class Type { Bgm, Se, Ambience, Voice };

    std::string label, cueSheet;
    int cueId = 0;
    Named<Type> type{Type::Se};
    int miasmaType = 0; // above 0 it echoes
    FIELDS(label, cueSheet, cueId, type, miasmaType)
};

/// How a face differs from a calm one.
struct AdvExpression {
    float joy = 0, brows = 0, slant = 0, frown = 0, lids = 0, mouth = 0, nod = 0, tilt = 0, gazeX = 0, gazeY = 0,
          wince = 0;
    FIELDS(joy, brows, slant, frown, lids, mouth, nod, tilt, gazeX, gazeY, wince)
};
struct AdvFace : AdvExpression {
    std::string label;
    FIELDS_OF(AdvExpression, label)
};

/// Nothing when there is no such label.
template <class Setting>
const Setting* FindSetting(const std::vector<Setting>& settings, const std::string& label) {
    const auto found = std::ranges::find(settings, label, &Setting::label);
    return found == settings.end() ? nullptr : &*found;
}
