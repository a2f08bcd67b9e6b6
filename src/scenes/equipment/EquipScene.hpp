#pragma once

#include "scenes/characters/GrowthScene.hpp"

/// A screen of equipment. It leads back to where friends change clothes, to the friend from whose page the player came,
/// or to the menu of characters.
class EquipScene : public GrowthScene {
public:
    FIELDS_OF(GrowthScene)

    using GrowthScene::Setting;
    /// From a friend's page. If the player has only had a look at him from here, it isn't where he returns to.
    void Setting(const NvChangeSceneData& data) override;
    void SetUpScene() override;
    void SceneCloseAction(Callback customAction = {}) override;
    void Dispose() override;

protected:
    bool IsFromFriend() const { return back.character_id >= 0; }
    virtual void BackScene();
};
