#pragma once

#include "scenes/characters/GrowthScene.hpp"

/// A screen of equipment. It leads back to where friends change clothes, or to the menu of characters.
class EquipScene : public GrowthScene {
public:
    FIELDS_OF(GrowthScene)

    void SetUpScene() override;
    void SceneCloseAction(Callback customAction = {}) override;
    void Dispose() override;

protected:
    bool IsForFriend() const { return back.character_id >= 0; }
    virtual void BackScene();
};
