#include "graphics/stage/GeneralStage.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/core/Objects.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/filters/Filters.hpp"
#include "engine/loading/Template.hpp"
#include "graphics/stage/Background.hpp"

#include <algorithm>

void GeneralStage::CreateBg(const StageSetting& setting, Callback onFinish) {
    CreateBgByDemo3D(GetAssetNameFromId(setting.id), setting.isReverse, std::move(onFinish));
    stage.id = setting.id;
}

void GeneralStage::CreateBgByDemo3D(const std::string& stageAssetName, bool isReverse, Callback onFinish) {
    if (clone || !loading.empty())
        return onFinish();
    loading = stageAssetName;
    stage = {.isReverse = isReverse};
    const Callback build = Bound(this, [this, stageAssetName, onFinish] {
        if (loading == stageAssetName) { // it is still wanted
            loading.clear();
            Guard("stage " + stageAssetName, [&] {
                InstantiateStage(Application::Current()
                                     .GetAssets()
                                     ->Load<DataAsset>(StageData::NameOf(stageAssetName))
                                     .As<StageData>()
                                     .Get());
            });
        }
        onFinish();
    });
    if (AssetHolderRoot::IsExist())
        AssetHolderRoot::Instance()->battleHolder->AddStageAsset(stageAssetName, build);
    else
        build();
}

void GeneralStage::InstantiateStage(std::shared_ptr<const StageData> data) {
    clone = &Instantiate(Template<GameObject>{data->stagePrefab}, GetGameObject());
    stageData = std::move(data);
    if (stage.isReverse) {
        clone->GetTransform().localRotation = Quaternion{0, 1, 0, 0};
        clone->GetTransform().anchoredPosition = {0, 0, 2 * axis};
        for (Background* const distance : clone->GetInChildren<Background>())
            distance->offset.z += 2 * axis;
    }
    if (!stageData->airEffectPrefab.empty())
        air = &Instantiate(Template<GameObject>{stageData->airEffectPrefab}, GetGameObject());
    for (const StageData::OptionSwitch& option : stageData->optionSwitch)
        if (GameObject* const target = option.targetObjectName.empty() ? nullptr : clone->Find(option.targetObjectName))
            target->SetActive(option.isActive);
}

/// The interface that it lies in may move, the stage doesn't.
void GeneralStage::LateUpdate() {
    GetTransform().SetPosition({});
}

void GeneralStage::Dispose() {
    for (const Ref<GameObject>& made : {clone, air})
        if (made)
            Application::Current().GetObjects().DestroyImmediate(*made);
    clone = air = {};
    stageData = nullptr;
    loading.clear();
}

void GeneralStage::ApplyBloomFilterParam(BloomFilter& bloomFilter) const {
    const StageData::SBloomFilterParam param = stageData ? stageData->bloomFilterParam : StageData::SBloomFilterParam();
    bloomFilter._threshold = param.threshold;
    bloomFilter._gain = param.gain;
}

void GeneralStage::SetBlackout(Darkening cause, Color color, float share) {
    blackouts[std::size_t(cause)] = {color, share};
    const Blackout& darkest = *std::ranges::max_element(blackouts, {}, &Blackout::share);
    SetColor("_OverrideColor", Mix(Color{1, 1, 1, 1}, darkest.color, darkest.share));
}

void GeneralStage::SetColor(const char* property, Color color) {
    if (clone)
        for (MeshRenderer* const renderer : clone->GetInChildren<MeshRenderer>())
            for (const std::shared_ptr<Material>& material : renderer->OwnMaterials())
                material->values[property] = {color.r, color.g, color.b, color.a};
}
