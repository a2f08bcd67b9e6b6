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

    /// The record of the page.
    void Setting(const NvChangeSceneData& data) override;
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

    /// For battles that bring what is missing.
    bool MayLeaveForItems() const { return back.no_jump_flg == 0; }

    NvChangeSceneData back;
};
