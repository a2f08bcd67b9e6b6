#pragma once

#include "engine/assets/DataAsset.hpp"

/// A place for battles and stories.
class StageData : public DataAsset {
public:
    struct OptionSwitch {
        std::string targetObjectName; // a path below the stage
        bool isActive = false;
        FIELDS(targetObjectName, isActive)
    };
    struct SBloomFilterParam {
        float threshold = 0.8f, gain = 1;
        FIELDS(threshold, gain)
    };

    std::string stagePrefab, airEffectPrefab; // files in "templates/"
    std::string stageName;
    std::string ambientSoundCueSheet, placeCueSheet; // its music, and what is heard there beneath it
    std::vector<OptionSwitch> optionSwitch;
    SBloomFilterParam bloomFilterParam;
    Color daylight; // on whoever stands there
    FIELDS(stagePrefab, airEffectPrefab, stageName, ambientSoundCueSheet, placeCueSheet, optionSwitch, bloomFilterParam,
           daylight)

    static std::string NameOf(const std::string& stageAssetName) { return "Stage/" + stageAssetName; }
};
