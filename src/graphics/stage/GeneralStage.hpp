#pragma once

#include "battle/BattleSetting.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/Component.hpp"

#include <map>

class BloomFilter;
class MeshRenderer;

/// A place for battles and stories.
class StageData : public DataAsset {
public:
    struct OptionSwitch {
        std::string targetObjectName; // a path below the stage
        bool isActive = false;
        FIELDS(targetObjectName, isActive)
    };
    struct SBloomFilterParam {
        float threshold = 0.8f, gain = 1;
        FIELDS(threshold, gain)
    };

    std::string stagePrefab, airEffectPrefab; // files in "templates/"
    std::string stageName, ambientSoundCueSheet;
    std::vector<OptionSwitch> optionSwitch;
    SBloomFilterParam bloomFilterParam;
    FIELDS(stagePrefab, airEffectPrefab, stageName, ambientSoundCueSheet, optionSwitch, bloomFilterParam)

    static std::string NameOf(const std::string& stageAssetName) { return "Stage/" + stageAssetName; }
};

/// Shows one stage at a time, below its object. Another one is refused until the first has been disposed of.
class GeneralStage : public Component {
public:
    FIELDS()

    // What the design tables say of stages
    static std::string GetAssetNameFromId(std::int32_t id);          // empty: there is none
    static std::int32_t GetIdFromAssetName(const std::string& name); // -1: there is none
    static std::int32_t GetRandomStageId();                          // 0 when none may be shown
    static std::map<std::int32_t, std::string> GetStageList(bool isShowOnly);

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
    std::string stageBgmCue() const { return stageData ? stageData->ambientSoundCueSheet : ""; }

    void ApplyBloomFilterParam(BloomFilter& bloomFilter) const;
    /// Grey leaves the stage as it is.
    void ApplyHDRParam(bool isEnable, Color color) {
        SetColor("_forHDR", isEnable ? color : Color{0.5f, 0.5f, 0.5f, 1});
    }
    /// Darkens the stage behind the characters, by this share.
    void SetBlackout(Color color, float share) { SetColor("_OverrideColor", Mix(Color{1, 1, 1, 1}, color, share)); }

private:
    void InstantiateStage(std::shared_ptr<const StageData> data);
    void SetColor(const char* property, Color color);

    StageSetting stage;
    std::string loading; // the asset that isn't there yet
    std::shared_ptr<const StageData> stageData;
    Ref<GameObject> clone, air;
};
