#pragma once

#include "assets/data/StageData.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/Component.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/battle/StageNames.hpp"

class BloomFilter;
class MeshRenderer;

/// Shows one stage at a time, below its object. Another one is refused until the first has been disposed of.
class GeneralStage : public Component, public StageNames {
public:
    float axis = 0; // about which a reversed stage is turned: so far along z
    FIELDS()

    void CreateBg(const StageSetting& setting, Callback onFinish);
    void CreateBgByDemo3D(const std::string& stageAssetName, bool isReverse, Callback onFinish);
    void Dispose();
    void LateUpdate() override;
    void OnDestroy() override { Dispose(); }

    bool visible() const { return GetGameObject().Active(); }
    void SetVisible(bool value) { GetGameObject().SetActive(value); }
    const Ref<GameObject>& cloneBg() const { return clone; } // absent without a stage
    bool isReverse() const { return stage.isReverse; }
    std::string stageName() const { return stageData ? stageData->stageName : ""; }
    /// What flies in its air; empty for none.
    std::string airEffect() const { return stageData ? stageData->airEffectPrefab : ""; }
    /// What the light there multiplies the colours of whoever stands in it by.
    Color daylight() const { return stageData ? stageData->daylight : Color(); }
    std::string stageBgmCue() const { return stageData ? stageData->ambientSoundCueSheet : ""; }

    void ApplyBloomFilterParam(BloomFilter& bloomFilter) const;
    /// Grey leaves the stage as it is.
    void ApplyHDRParam(bool isEnable, Color color) {
        SetColor("_forHDR", isEnable ? color : Color{0.5f, 0.5f, 0.5f, 1});
    }
    /// What darkens the stage behind the characters, each by a share of its own. The darker one is seen.
    enum class Darkening { Action, KnockOut };
    void SetBlackout(Darkening cause, Color color, float share);

private:
    struct Blackout {
        Color color;
        float share = 0;
    };

    void InstantiateStage(std::shared_ptr<const StageData> data);
    void SetColor(const char* property, Color color);

    StageSetting stage;
    std::string loading; // the asset that isn't there yet
    std::shared_ptr<const StageData> stageData;
    Ref<GameObject> clone, air;
    std::array<Blackout, 2> blackouts; // by their cause
};
