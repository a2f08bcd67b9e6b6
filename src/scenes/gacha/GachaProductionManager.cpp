#include "scenes/gacha/GachaProductionManager.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "data/MasterDataManager.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/Restart.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Template.hpp"
#include "engine/math/FreeRandom.hpp"
#include "engine/sound/CueSource.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/PrepareModels.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/touch/ExtraTouchInputModule.hpp"

#include <algorithm>
#include <numeric>

namespace {

constexpr std::array RARITIES{"Hero", "Extreme", "Sparking"};
enum Cue { Tapped = 12, Gust = 13, Whirl = 49, Released = 62 };

std::int32_t Draw(const GachaGimicParamGenerator::GimicRateInfo& info, std::size_t row) {
    if (row >= info.rates.size())
        return 0;
    const std::vector<std::int32_t>& weights = info.rates[row].rate;
    std::int32_t left = FreeRandom::Next(0, std::accumulate(weights.begin(), weights.end(), 0));
    const auto drawn = std::ranges::find_if(weights, [&](std::int32_t weight) { return (left -= weight) < 0; });
    return drawn == weights.end() ? 0 : std::int32_t(drawn - weights.begin());
}

/// Touches on nothing else reach the film.
void CatchTouches(Maybe<GameObject> catcher) {
    if (ExtraTouchInputModule* const touches =
            GeneralRoot::IsExist()
                ? GeneralRoot::Instance()->GetGameObject().GetInChildren<ExtraTouchInputModule>().front()
                : nullptr)
        touches->DefaultCatchObject = std::move(catcher);
}

}

void GachaProductionManager::Awake() {
    SingletonComponent::Awake();
    view = &Instantiate(Template<ActionView>{"FilmView"}, GetGameObject());
}

void GachaProductionManager::Load(std::int32_t productionId, Rarity best, Callback onLoaded) {
    StartCoroutine(LoadProc(productionId, best, std::move(onLoaded)));
}

Routine GachaProductionManager::LoadProc(std::int32_t productionId, Rarity best, Callback onLoaded) {
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    Answer loaded;
    assets->gachaHolder->AddProductionData(productionId, loaded.Hand());
    co_yield loaded;
    productionData = assets->gachaHolder->GetProductionData(productionId);
    DecideGimicParams(best);
    for (const auto& [type, words] :
         {std::pair(Hold, GachaHolder::Words::Hold), {Release, GachaHolder::Words::Release}}) {
        Answer held;
        assets->gachaHolder->AddWordSprite(words, held.Hand());
        co_yield held;
        if (huds[type])
            for (Image* const image : huds[type]->GetGameObject().GetInChildren<Image>(true))
                if (image->GetGameObject().Name() == "words")
                    image->sprite = assets->gachaHolder->GetWordSprite(words);
    }
    if (productionData) {
        co_yield assets->AddCueSheetProc(SOUND_BANK_SE, false);
        BattleCueSheetManager& cueSheets = GetGameObject().Add<BattleCueSheetManager>();
        cueSheets.Register(BattleCueSheetManager::commonCueSheetName, false);
        for (const ProductionCharacter& actor : productionData->characters)
            for (const std::string& own : {actor.seCueSheet, actor.voiceCueSheet})
                cueSheets.Register(own, false);
        co_yield cueSheets.RegisterCueSheets();
        const auto number = std::size_t(GetGimicParamValue("Stage"));
        const bool hasStage = number < productionData->stages.size();
        const StageSetting stage = hasStage ? StageSetting{.id = productionData->stages[number].id,
                                                           .isReverse = productionData->stages[number].isReverse}
                                            : StageSetting();
        co_yield PrepareModelsOf(productionData->characters,
                                 hasStage ? GeneralStage::GetAssetNameFromId(stage.id) : "");
        if (hasStage) {
            Answer built;
            view->stage->CreateBg(stage, built.Hand());
            co_yield built;
        }
        for (const ProductionCharacter& actor : productionData->characters)
            co_yield BuildActorProc(actor);
    }
    onLoaded();
}

Routine GachaProductionManager::BuildActorProc(ProductionCharacter actor) {
    GameObject& object = sceneObject->AddChild("actor " + std::to_string(orvelEngines.size()));
    object.Add<ActionPicture>().Show(*view, actor);
    auto& sounds = object.Add<CharacterSoundPlayer>();
    sounds.cueSource = &object.Add<CueSource>();
    sounds.SetCueSheet(Orvel::Sound::CueSheetType::UniqueSound, actor.seCueSheet);
    sounds.SetCueSheet(Orvel::Sound::CueSheetType::UniqueVoice, actor.voiceCueSheet);
    auto& engine = object.Add<OrvelEngine>();
    engine.orvelDocuments = actor.orvelDocuments;
    if (actor.model)
        engine.forms = actor.model->Forms();
    engine.onEvaluateDelegate = [this](const OrvelEngine&, const Orvel::Evaluator& evaluator) {
        return Evaluate(evaluator);
    };
    co_yield engine.LoadDocuments();
    orvelEngines.push_back(&engine);
}

/// By what is shown at first: a film that hides how good the draw is hides it everywhere.
void GachaProductionManager::DecideGimicParams(Rarity best) {
    if (isTutorial || !productionData || productionData->gimicParamGenerator.gimicRateInfo.empty())
        return;
    const GachaGimicParamGenerator& generator = productionData->gimicParamGenerator;
    const std::int32_t shown = Draw(generator.gradeUpRateInfo, std::size_t(best));
    gimicParams = {{generator.gradeUpRateInfo.name, shown}};
    for (const GachaGimicParamGenerator::GimicRateInfo& info : generator.gimicRateInfo)
        gimicParams.push_back({info.name, Draw(info, std::size_t(shown))});
}

std::int32_t GachaProductionManager::GetGimicParamValue(const std::string& name) const {
    const auto found = std::ranges::find(gimicParams, name, &GachaGimicParam::name);
    return found == gimicParams.end() ? 0 : found->value;
}

void GachaProductionManager::SetGimicParamValue(const std::string& name, std::int32_t value) {
    std::erase_if(gimicParams, [&](const GachaGimicParam& param) { return param.name == name; });
    gimicParams.push_back({name, value});
}

void GachaProductionManager::PlayProduction() {
    CatchTouches(&GetGameObject());
    playing = true;
    pullRate = auraElapsedSec = 0;
    rendaEnable = isWhirling = false;
    rendaCount = auraGraphic = 0;
    SetGimicParamValue(KEY_RENDA, 0);
    for (std::size_t level = 0; level < auraCounts.size(); level++)
        auraCounts[level] = MasterDataManager::SettingNumber("gasha_aura_" + std::to_string(level + 1) + "_count");
    auraPercent = MasterDataManager::SettingNumber("gasha_aura_5_percent");
    auraShrinkSec = float(MasterDataManager::SettingNumber("gasha_aura_shrink_ms")) / 1000;
    for (const Ref<OrvelEngine>& engine : orvelEngines)
        engine->Play(FILM);
    if (std::ranges::none_of(orvelEngines, [](const auto& engine) { return engine->HasDocuments(); })) // it has no end
        RequestGachaEnd(false);
}

void GachaProductionManager::RequestGachaEnd(bool soundStop) {
    if (!std::exchange(playing, false))
        return;
    if (std::exchange(isWhirling, false))
        GeneralRoot::Instance()->SysSoundPlayer()->StopSoundByCueId(Whirl, false);
    for (const HudType type : {Hold, Swipe, Release})
        PlayInputHudOutro(type);
    if (soundStop)
        for (const Ref<OrvelEngine>& engine : orvelEngines)
            if (auto* const sounds = engine->GetGameObject().Get<CharacterSoundPlayer>())
                sounds->StopSoundAll(false);
    onEndProduction();
}

/// Only now does it show what was hidden so far.
Routine GachaProductionManager::PlayAppearance(Rarity rarity, bool isFirst) {
    std::string action = RARITIES[std::size_t(rarity)];
    const std::int32_t shown = GetGimicParamValue(KEY_GRADE_UP);
    if (rarity == Rarity::Sparking && shown != std::int32_t(Rarity::Sparking))
        action = std::string(RARITIES[std::size_t(shown)]) + "To" + action;
    const bool isQuick = !isFirst && productionData && std::size_t(rarity) < productionData->laterStarts.size();
    const int start = isQuick ? productionData->laterStarts[std::size_t(rarity)] : 0;
    for (const Ref<OrvelEngine>& engine : orvelEngines)
        engine->Play(&engine == &orvelEngines.front() ? action : INVISIBLE, start);
    const auto arrives = [&] {
        const OrvelEngine* const first = orvelEngines.empty() ? nullptr : orvelEngines.front().Get();
        return first && first->GetActionName() == action && !first->HasHalted();
    };
    while (arrives())
        co_yield NextFrame;
}

/// A condition of the film: the sign of its second number says how they are compared.
bool GachaProductionManager::Evaluate(const Orvel::Evaluator& evaluator) {
    const std::int32_t value = GetGimicParamValue(evaluator.stringValue);
    const bool isMet = evaluator.floatValue < 0    ? value <= evaluator.intValue
                       : evaluator.floatValue > 0  ? value >= evaluator.intValue
                       : evaluator.floatValue == 0 ? value == evaluator.intValue
                                                   : false;
    if (isMet && evaluator.stringValue == KEY_RENDA && evaluator.floatValue == 0 && evaluator.intValue != auraGraphic)
        if (std::exchange(auraGraphic, evaluator.intValue) < evaluator.intValue) {
            SoundPlayer& sounds = *GeneralRoot::Instance()->SysSoundPlayer();
            if (sounds.Player())
                sounds.Player()->settings.SetControl("gacha_cosmos_action_power", float(evaluator.intValue) / AURA_MAX);
            PlaySe(Gust);
        }
    return isMet;
}

void GachaProductionManager::Tell(const std::string& event) {
    for (const Ref<OrvelEngine>& engine : orvelEngines)
        if (engine)
            engine->AddEvaluatorEvent(event);
}

void GachaProductionManager::PlaySe(int cueId) const {
    GeneralRoot::Instance()->SysSoundPlayer()->PlaySound(SOUND_BANK_SE, cueId);
}

void GachaProductionManager::OnTouchStart(const ExtraTouchEventData&) {
    isTouch = true;
    Tell("InputTouchStart");
    if (!rendaEnable)
        return;
    rendaCount++;
    auraElapsedSec = 0;
    PlaySe(Tapped);
    const std::int32_t level = GetGimicParamValue(KEY_RENDA);
    const bool rises = level < std::int32_t(auraCounts.size())
                           ? auraCounts[std::size_t(level)] <= rendaCount
                           : level < AURA_MAX && FreeRandom::Next(0, 100) < auraPercent;
    if (rises)
        SetGimicParamValue(KEY_RENDA, level + 1);
}

void GachaProductionManager::OnTouchEnd(const ExtraTouchEventData&) {
    isTouch = false;
    Tell("InputTouchEnd");
    LetGo();
}

void GachaProductionManager::LetGo() {
    if (!std::exchange(isWhirling, false))
        return;
    PlaySe(Released);
    GeneralRoot::Instance()->SysSoundPlayer()->StopSoundByCueId(Whirl, false);
}

void GachaProductionManager::OnSwipe(const ExtraTouchEventData& data) {
    if (!isPullEnabled)
        return;
    const float whole = pullTarget * Application::Current().GetDevice().screen.size.y;
    pullRate = std::clamp(pullRate - data.deltaVec.y / (whole > 0 ? whole : 300), 0.0f, 1.0f);
    if (pullRate == 1)
        Tell("InputSwipe");
}

float GachaProductionManager::UpdatePullRate() {
    constexpr float FALL = 0.05f;
    if (!isTouch) {
        pullRate = std::max(pullRate - FALL, 0.0f);
        if (pullRate == 0)
            Tell("InputSwipeEnd");
    }
    return pullRate;
}

/// Who stops tapping loses what he has reached, level by level.
void GachaProductionManager::Update() {
    if (!rendaEnable || (auraElapsedSec += Clock().DeltaTime()) < auraShrinkSec)
        return;
    auraElapsedSec -= auraShrinkSec;
    const std::int32_t level = GetGimicParamValue(KEY_RENDA);
    if (level < 1)
        return;
    SetGimicParamValue(KEY_RENDA, level - 1);
    rendaCount = level < 2 ? 0 : auraCounts[std::size_t(level - 2)];
}

void GachaProductionManager::PlayInputHudIntro(HudType type, float scale) {
    const Maybe<Animator>& hud = huds[type];
    if (!hud)
        return;
    StopCoroutine(hiding[type]);
    hud->GetTransform().localScale = {scale, scale, 1};
    hud->GetGameObject().SetActive(true);
    hud->Play("in");
    if (type == Release) {
        isWhirling = true;
        PlaySe(Whirl);
    }
    rendaEnable = rendaEnable || type == Hold;
}

void GachaProductionManager::PlayInputHudOutro(HudType type) {
    rendaEnable = rendaEnable && type != Hold;
    if (type == Release)
        LetGo(); // the vane does, when the player doesn't
    if (!huds[type] || !huds[type]->GetGameObject().Active() || !IsActiveAndEnabled())
        return;
    huds[type]->Play("out");
    Restart(*this, hiding[type], HideProc(type));
}

Routine GachaProductionManager::HideProc(HudType type) {
    while (huds[type]->NormalizedTime() < 1)
        co_yield NextFrame;
    huds[type]->GetGameObject().SetActive(false);
}

void GachaProductionManager::Dispose() {
    CatchTouches({});
    StopAllCoroutines();
    for (const Ref<OrvelEngine>& engine : orvelEngines)
        if (engine)
            Application::Current().GetObjects().Destroy(engine->GetGameObject());
    orvelEngines.clear();
    view->stage->Dispose();
    CueSheetWrapper::UnregisterCueSheet(SOUND_BANK_SE);
    AssetHolderRoot::Instance()->gachaHolder->DisposeAll(true);
}
