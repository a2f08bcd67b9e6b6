#pragma once

#include "assets/data/BattleCharacterData.hpp"

class CharacterModel;

/// Stages characters outside of battles. Once all are there, they begin their idle actions together.
class PhotoStudio : public Component {
public:
    struct CharaData {
        Asset<ModelOrderData> model;
        std::vector<Asset<Orvel::DocumentHolder>> orvelDocuments; // over those that all have
        FIELDS(model, orvelDocuments)
    };

    std::vector<CharaData> charaData;
    FIELDS(charaData)

    void Start() override { StartCoroutine(LoadAndPlay()); }
    const std::vector<Ref<CharacterModel>>& Models() const { return models; }

private:
    Routine LoadAndPlay();

    std::vector<Ref<CharacterModel>> models;
};
