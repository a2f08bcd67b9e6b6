#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/loading/Template.hpp"

class CharDetailsAnimation;

/// What a character's card shows and says. Screens take the illustration and the voice from here.
class DetailedData : public DataAsset {
public:
    std::string DetailedDataAnimation, voiceCueSheet; // the first is a template
    FIELDS(DetailedDataAnimation, voiceCueSheet)

    /// The one in a character's asset name: "0001" of "chr_0001_aki".
    static std::string NumberOf(const std::string& assetName) { return assetName.substr(assetName.find('_') + 1, 4); }
    static std::string NameOf(const std::string& assetName) { return "Character/Data/Detailed/" + NumberOf(assetName); }
    Template<CharDetailsAnimation> Illustration() const { return {DetailedDataAnimation}; }
};
