#include "graphics/stage/PhotoStudio.hpp"

#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "engine/core/GameObject.hpp"
#include "graphics/character/CharacterModel.hpp"

Routine PhotoStudio::LoadAndPlay() {
    for (const CharaData& chara : std::vector(charaData)) {
        BattleCharacterData data;
        data.modelOrder = chara.model;
        data.orvelDocuments = chara.orvelDocuments;
        models.push_back(&GetGameObject().AddChild("character").Add<CharacterModel>());
        co_yield models.back()->Create(data);
        if (!models.back())
            continue;
        models.back()->GetGameObject().Get<OrvelEngine>()->fixedTimeMode = true; // each run gives the same pictures
        models.back()->GetGameObject().Add<CharacterSoundPlayer>();
    }
    for (const Ref<CharacterModel>& model : models)
        if (model)
            model->PlayDefaultAction();
}
