#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/loading/Template.hpp"

class CharDetailsAnimation;

/// What a character's card shows and says. Screens take the illustration and the voice from here.
class DetailedData : public DataAsset {
public:
    std::string DetailedDataAnimation, voiceCueSheet; // the first is a template
    FIELDS(DetailedDataAnimation, voiceCueSheet)

    /// By the number in the character's asset name: "chr_0001_aki".
    static std::string NameOf(const std::string& assetName) {
        return "Character/Data/Detailed/" + assetName.substr(assetName.find('_') + 1, 4);
    }
    Template<CharDetailsAnimation> Illustration() const { return {DetailedDataAnimation}; }

    /// Throws when there is none.
    static std::shared_ptr<const DetailedData> Of(const std::string& assetName);
};
