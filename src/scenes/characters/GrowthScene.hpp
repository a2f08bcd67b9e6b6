#pragma once

#include "data/ItemParamData.hpp"
#include "data/player/UserUnit.hpp"
#include "shell/framework/NvChangeSceneData.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"

/// A screen on which a character grows. It belongs to the character's page, and leads back there.
class GrowthScene : public SceneBase, public ComesAgain {
public:
    using UnitInfo = Mirror::UserUnit::UnitInfo;
    FIELDS_OF(SceneBase)

    /// The record of the page, also after a battle that brought what was missing.
    void Setting(const NvChangeSceneData& data) override { Setting(data, data.no_jump_flg == 0); }
    void Setting(const NvChangeSceneData& data, bool mayLeaveForItems);
    void SetUpScene() override;
    void SceneCloseAction(Callback customAction = {}) override;
    Callback Again() const override;

protected:
    void DoneStart() override;

    std::int32_t CharacterId() const { return back.character_id; }
    UnitInfo& Unit() const; // the player's
    /// Once it has grown. Lists show and sort by these values.
    void UpdateValues() const;
    /// Tells where to find them. From there he comes back to this screen.
    void AskForItems(std::vector<ItemParamData> items, const std::string& titleId) const;
    /// Growing may complete some.
    static Routine TellMissions();

    NvChangeSceneData back;
    bool isItemCost = true; // he may leave for battles that bring what is missing
};
