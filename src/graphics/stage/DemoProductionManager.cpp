#include "graphics/stage/DemoProductionManager.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/ScreenHolders.hpp"
#include "battle/BattleManager.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"
#include "engine/format/Format.hpp"
#include "engine/loading/Template.hpp"
#include "graphics/camera/ActorCamera.hpp"
#include "graphics/character/CharacterCircleShadow.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/PrepareModels.hpp"

#include <algorithm>

void DemoProductionManager::Awake() {
    SingletonComponent::Awake();
    GetGameObject().layer = LAYER;
    view = &Instantiate(Template<ActionView>{"FilmView"}, GetGameObject());
    view->camera->cullingMask = 1 << LAYER;
    sounds = &GetGameObject().AddChild("sounds").Add<CueSource>();
}

Routine DemoProductionManager::Loading(std::int32_t demoId, std::string stageName) {
    loadedId = demoId;
    if (demoId < 0)
        co_return;
    const Ref<DemoHolder> films = ScreenHolders::Instance()->demoHolder;
    isFilmOurs = !films->GetAsset(demoId);
    Answer held;
    films->AddAsset(demoId, held.Hand());
    co_yield held;
    const auto data = films->GetAsset(demoId);
    if (!data)
        co_return;

    if (stageName.empty())
        stageName = data->stageDataName;
    const RoutineHandle models =
        StartCoroutine(PrepareModelsOf({data->characters.begin(), data->characters.end()}, stageName));
    Answer built;
    const bool isThere =
        AssetHolderRoot::IsExist() && AssetHolderRoot::Instance()->battleHolder->GetStageAsset(stageName);
    ourStage = isThere ? "" : stageName;
    if (stageName.empty())
        built.Hand()();
    else
        view->stage->CreateBgByDemo3D(stageName, data->isReverse, built.Hand());
    if (!BattleCueSheetManager::IsExist()) // that of a battle takes ours along
        sounds->GetGameObject().Add<BattleCueSheetManager>();
    const Ref<BattleCueSheetManager> cueSheets = BattleCueSheetManager::Instance();
    if (bgmPlayer)
        cueSheets->Register(data->bgmCueSheet, true);
    for (const DemoProductionData::ProductionCharacter& character : data->characters)
        for (const auto& [type, sheet] : data->CueSheetsOf(character))
            cueSheets->Register(sheet, false);
    cueSheets->Register(BattleCueSheetManager::commonCueSheetName, false);
    co_yield cueSheets->RegisterCueSheets();
    co_yield built;
    co_yield models;
    if (bgmPlayer)
        bgmPlayer->Setup(data->bgmCueSheet);

    std::vector<RoutineHandle> loading;
    for (const DemoProductionData::ProductionCharacter& character : data->characters) {
        OrvelEngine& actor = AddActor(character, Format("Actor_{0:D5}", {std::int64_t(orvelEngines.size())}));
        soundPlayers.push_back(actor.GetGameObject().Get<CharacterSoundPlayer>());
        for (const auto& [type, sheet] : data->CueSheetsOf(character))
            soundPlayers.back()->SetCueSheet(type, sheet);
        loading.push_back(actor.StartCoroutine(actor.LoadDocuments()));
        orvelEngines.push_back(&actor);
    }
    for (const RoutineHandle& documents : loading)
        co_yield documents;
    if (!orvelEngines.empty()) // until a key leads the camera
        view->camera->GetGameObject().Add<ActorCamera>().actor =
            orvelEngines.front()->GetGameObject().Get<CharacterModelManager>();
}

OrvelEngine& DemoProductionManager::AddActor(const ProductionCharacter& character, const std::string& name) {
    GameObject& object = GetGameObject().AddChild(name);
    object.GetTransform().SetPosition({}); // of the world, not of the interface
    object.Add<ActionPicture>().Show(*view, character);
    object.Add<CharacterSoundPlayer>().cueSource = sounds;
    auto& engine = object.Add<OrvelEngine>();
    engine.orvelDocuments = character.orvelDocuments;
    if (character.model)
        engine.forms = character.model->Forms();
    engine.getDeltaTime = [film = Ref<DemoProductionManager>(this)] { return film ? film->DeltaTime() : 0; };
    return engine;
}

void DemoProductionManager::PlayProduction(Callback onFinish, std::int32_t actionId) {
    // Keys place the actors and the camera in the world, so the scenery moves below them.
    if (const Ref<GameObject> scenery = view->stage->cloneBg()) {
        const Quaternion back = Quaternion::Euler(turn).Inverse();
        Transform& moved = scenery->GetTransform();
        moved.localRotation = back * moved.localRotation;
        moved.anchoredPosition = back.Rotate(place * -1);
    }
    for (const Ref<OrvelEngine>& engine : orvelEngines) {
        engine->GetTransform().SetPosition({});
        engine->GetTransform().SetRotation({});
        engine->SetAction(actionId, 0);
    }
    playing = true;
    onEndProduction = std::move(onFinish);
    if (bgmPlayer)
        bgmPlayer->Play();
    if (std::ranges::none_of(orvelEngines, [](const auto& engine) { return engine->HasDocuments(); })) // it has no end
        return EndProduction(false);
    const std::string begun = orvelEngines.front()->GetActionName(); // which may lead on to others
    hasActed = begun.empty();
    orvelEngines.front()->onTransitionAction.Add(Bound(this, [this, begun](const std::string& action) {
        if (orvelEngines.empty())
            return;
        const OrvelEngine& first = *orvelEngines.front();
        const bool isAtItsStart = first.CurrentFrame() < 1 || first.IsOverFrame();
        hasActed = hasActed || (isAtItsStart && (action == begun || !first.IsActionInProgress()));
    }));
}

bool DemoProductionManager::IsActing() const {
    return playing && !hasActed && !orvelEngines.front()->HasHalted();
}

void DemoProductionManager::EndProduction(bool isSoundStop) {
    if (!std::exchange(playing, false))
        return;
    for (const Ref<CharacterSoundPlayer>& player : soundPlayers) {
        if (isSoundStop)
            player->StopSoundAll(true);
        else
            player->StopSoundByCustomId(std::uint32_t(Orvel::Sound::StopTrigger::ChangeAction), false);
        player->cueSource = {}; // the actors may begin anew until they are gone
    }
    RunOnce(onEndProduction);
}

float DemoProductionManager::DeltaTime() const {
    return isPause ? 0 : Clock().DeltaTime() * DeltaTimeMultiplier;
}

void DemoProductionManager::Update() {
    const bool wasPause = std::exchange(isPause, playing && !Application::Current().GetDevice().hasFocus);
    if (isPause || wasPause) // each frame anew, since an app that comes back lets all sounds go on
        PauseSounds(isPause);
    for (ParticleSystem* const air : view->stage->GetGameObject().GetInChildren<ParticleSystem>())
        air->simulationSpeed = isPause ? 0 : DeltaTimeMultiplier;
}

void DemoProductionManager::PauseSounds(bool isPaused) {
    const auto pause = [isPaused](SoundPlayer& player) {
        if (isPaused)
            player.PauseSound();
        else
            player.ResumeSound();
    };
    if (bgmPlayer)
        pause(*bgmPlayer);
    for (const Ref<CharacterSoundPlayer>& player : soundPlayers)
        pause(*player);
}

void DemoProductionManager::SetVisibleShadow(bool visible) {
    for (const Ref<OrvelEngine>& engine : orvelEngines)
        CharacterCircleShadow::SetVisible(engine->GetGameObject(), visible);
}

void DemoProductionManager::Dispose() {
    const std::int32_t film = std::exchange(loadedId, -1);
    if (film < 0)
        return;
    playing = false;
    onEndProduction = {};
    for (const Ref<OrvelEngine>& engine : std::exchange(orvelEngines, {}))
        if (engine)
            Application::Current().GetObjects().Destroy(engine->GetGameObject());
    soundPlayers.clear();
    if (view)
        view->stage->Dispose();
    if (isFilmOurs && ScreenHolders::IsExist())
        ScreenHolders::Instance()->demoHolder->DisposeAsset(film);
    const bool isBattle = BattleManager::IsExist(); // which may be fought there
    if (!ourStage.empty() && !isBattle && AssetHolderRoot::IsExist())
        AssetHolderRoot::Instance()->battleHolder->DisposeStageAsset(ourStage);
}
