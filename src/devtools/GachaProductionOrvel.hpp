#pragma once

#include "scenes/gacha/GachaProductionManager.hpp"
#include "shell/framework/SceneBase.hpp"

/// The film of a draw alone, for whoever writes it: once it is over, a touch begins it anew, with other numbers.
class GachaProductionOrvel : public SceneBase {
public:
    static constexpr const char* TAG = "GachaProductionOrvel";

    Ref<GachaProductionManager> manager;
    std::int32_t productionId = 0, maxRarity = 2; // of the best card
    FIELDS_OF(SceneBase, manager, productionId, maxRarity)

    Routine Load() override;
    void Update() override;
    void Dispose() override;

protected:
    void DoneStart() override;

private:
    void Begin();
};
