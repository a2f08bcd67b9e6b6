#pragma once

#include "scenes/characters/GrowthScene.hpp"

/// A screen of equipment. It leads back to where friends change clothes, to the friend from whose page the player came,
/// or to the menu of characters.
class EquipScene : public GrowthScene {
public:
    FIELDS_OF(GrowthScene)

    void SetUpScene() override;
    void SceneCloseAction(Callback customAction = {}) override;
    void Dispose() override;

protected:
    bool IsFromFriend() const { return back.character_id >= 0; }
    virtual void BackScene();
};
