#pragma once

#include "assets/data/ModelOrderData.hpp"
#include "orvel/DocumentHolder.hpp"

class GameObject;

/// The cue sheet of a character's voice: "vo_0001_aki" for "chr_0001_aki".
inline std::string VoiceSheetOf(const std::string& assetName) {
    return "vo" + assetName.substr(std::min(assetName.find('_'), assetName.size()));
}

/// Something that is done once to a character whose model has just been built.
class CharacterInitializer : public DataAsset {
public:
    virtual void OnInvoke([[maybe_unused]] GameObject& character) const {}
};

/// How one character looks, sounds and acts in battles.
class BattleCharacterData : public DataAsset {
public:
    FormCondition form = FormCondition::Normal;
    std::vector<Asset<CharacterInitializer>> initializers;
    std::string uniqueSoundCueSheet, uniqueVoiceCueSheet;
    std::string specialSoundCueSheet, specialVoiceCueSheet, extraSoundCueSheet, extraVoiceCueSheet,
        ultimateSoundCueSheet, ultimateVoiceCueSheet;                                     // of productions
    std::vector<Asset<Orvel::DocumentHolder>> orvelDocuments, orvelDocumentsForOpponents; // over those that all have
    Asset<ModelOrderData> modelOrder;
    FIELDS(form, initializers, uniqueSoundCueSheet, uniqueVoiceCueSheet, specialSoundCueSheet, specialVoiceCueSheet,
           extraSoundCueSheet, extraVoiceCueSheet, ultimateSoundCueSheet, ultimateVoiceCueSheet, orvelDocuments,
           orvelDocumentsForOpponents, modelOrder)

    static std::string NameOf(const std::string& characterAssetName) {
        return "Character/Data/Battle/" + characterAssetName;
    }
};
