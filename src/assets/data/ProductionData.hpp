#pragma once

#include "assets/data/BattleCharacterData.hpp"

/// Someone who acts in a short film: how he looks, and what he plays.
struct ProductionCharacter {
    Asset<ModelOrderData> model;
    std::vector<Asset<CharacterInitializer>> initializers;
    std::vector<Asset<Orvel::DocumentHolder>> orvelDocuments;
    std::string seCueSheet, voiceCueSheet;
    FIELDS(model, initializers, orvelDocuments, seCueSheet, voiceCueSheet)
};

/// A short film of the story.
class DemoProductionData : public DataAsset {
public:
    struct ProductionCharacter : ::ProductionCharacter {
        std::string specialSoundCueSheet, specialVoiceCueSheet, extraSoundCueSheet, extraVoiceCueSheet;
        FIELDS_OF(::ProductionCharacter, specialSoundCueSheet, specialVoiceCueSheet, extraSoundCueSheet,
                  extraVoiceCueSheet)
    };
    std::string stageDataName; // without one, nothing is behind the actors
    bool isReverse = false;    // the stage is mirrored
    std::string bgmCueSheet, seCueSheet, voiceCueSheet;
    std::vector<ProductionCharacter> characters;

    /// What an actor is heard with, by what keys call it: the film's where he has no sounds or voice of his own.
    std::map<Orvel::Sound::CueSheetType, std::string> CueSheetsOf(const ProductionCharacter& actor) const {
        using enum Orvel::Sound::CueSheetType;
        return {{UniqueSound, actor.seCueSheet.empty() ? seCueSheet : actor.seCueSheet},
                {UniqueVoice, actor.voiceCueSheet.empty() ? voiceCueSheet : actor.voiceCueSheet},
                {SpecialSound, actor.specialSoundCueSheet},
                {SpecialVoice, actor.specialVoiceCueSheet},
                {ExtraSound, actor.extraSoundCueSheet},
                {ExtraVoice, actor.extraVoiceCueSheet}};
    }

    FIELDS(stageDataName, isReverse, bgmCueSheet, seCueSheet, voiceCueSheet, characters)
};

/// What varies from draw to draw: the numbers that a parameter can take, with their weights, by the best card's rarity.
struct GachaGimicParamGenerator {
    struct GimicRate {
        std::vector<std::int32_t> rate; // of 0, 1, 2 …
        FIELDS(rate)
    };
    struct GimicRateInfo {
        std::string name;
        std::vector<GimicRate> rates;
        FIELDS(name, rates)
    };
    std::vector<GimicRateInfo> gimicRateInfo;
    GimicRateInfo gradeUpRateInfo; // which rarity is shown at first
    FIELDS(gimicRateInfo, gradeUpRateInfo)
};

/// The film of a draw, in which the player takes part.
class GachaProductionData : public DataAsset {
public:
    struct StageSetting {
        static constexpr std::int32_t STATGE_RANDOM_ID = 9999;
        std::int32_t id = 0;
        bool isReverse = false;
        FIELDS(id, isReverse)
    };
    std::vector<StageSetting> stages;
    std::vector<ProductionCharacter> characters;
    std::string commonCueSheet;
    GachaGimicParamGenerator gimicParamGenerator;
    std::vector<std::int32_t> laterStarts; // by rarity: where the arrivals begin once one card is open
    FIELDS(stages, characters, commonCueSheet, gimicParamGenerator, laterStarts)
};

/// What a character plays who rises by a rank.
class RankupData : public DataAsset {
public:
    std::vector<Asset<Orvel::DocumentHolder>> orvelDocuments;
    FIELDS(orvelDocuments)
};
