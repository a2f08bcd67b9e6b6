#include "graphics/stage/BattlePicture.hpp"

#include "assets/OnWorker.hpp"
#include "battle/BattleManager.hpp"
#include "battle/field/Projectile.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/RawImage.hpp"
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/GeneralStage.hpp"
#include "graphics/stage/ShotPicture.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"

#include <algorithm>
#include <cmath>
#include <deque>

Routine BattlePicture::MakeModels(BattleSetting setting) {
    if (!Application::Current().GetScenes().unpacksPicturesFirst)
        co_return;
    std::vector<std::string> names{"shadow"};
    if (const std::string stage = GeneralStage::GetAssetNameFromId(setting.stage.id); !stage.empty())
        names.insert(names.end(), {"stages/" + stage, "stages/" + stage + "/distance"});
    for (const TeamInfo& team : {setting.playerTeam, setting.enemyTeam})
        for (const CharacterMasterProxy& character : team.battleCharacters)
            for (const char* const part : {"/face", "/hair", "/body", "/weapon"})
                names.push_back(character.character_asset_name() + part);
    std::deque<Answer> made;
    for (const std::string& name : names)
        OnWorker(
            name, [&renderer = Application::Current().GetRenderer(), name] { renderer.Meshes().Get(name); },
            made.emplace_back().Hand());
    for (const Answer& answer : made)
        co_yield answer;
}

void BattlePicture::Start() {
    orvelCamera = camera->GetGameObject().Get<OrvelCamera>();
    if (BattleManager::IsExist() && BattleManager::Instance()->battleSetting.spec.mode == BattleSetting::Mode::Preview)
        orvelCamera->SetupNormalCameraPreviewMode();
    flash = &camera->GetGameObject().Add<ColorFilter>(); // over all that the camera itself does
    flash->_mode = BlendMode::ADD;
    flash->_color = {1, 0.97f, 0.9f, 0};
    FitCapture();
    if (GeneralRoot::IsExist())
        GeneralRoot::Instance()->GetFinalCamera()->SetUp(*camera);
}

/// As large as the player's draw quality asks for.
void BattlePicture::FitCapture() {
    using enum Saved::ScreenQuality;
    const Vector2 screen = Application::Current().GetRenderer().resolution;
    Saved::ScreenQuality drawn = quality.value_or(Highest);
    if (!quality && UserDataRoot::IsExist())
        drawn = UserDataRoot::Instance()->localSaveData->common.GetScreen().drawQuarity_;
    if (auto* const diffusion = camera->GetGameObject().Get<DiffusionFilter>())
        diffusion->SetEnabled(drawn == Highest && IsTurnOf(1));
    if (auto* const bloom = camera->GetGameObject().Get<BloomFilter>()) {
        bloom->SetEnabled(drawn == Highest && IsTurnOf(2));
        stage->ApplyBloomFilterParam(*bloom);
    }
    constexpr float WAITING_HEIGHT = 64;
    const float height = isWaiting         ? WAITING_HEIGHT
                         : drawn == Low    ? 640
                         : drawn == Middle ? std::min(screen.y, 960.0f)
                                           : screen.y;
    // A pause needs a picture that stays; otherwise one as large as the screen is drawn there at once.
    const auto* const pause = camera->GetGameObject().Get<FinalGauss>();
    const bool isHeld = !camera->Enabled() || (pause && pause->Enabled());
    shown->SetEnabled(!isWaiting && (isHeld || height != screen.y));
    if (!isWaiting && !shown->Enabled()) {
        camera->target = capture = nullptr;
        return;
    }
    const int width = int(screen.x * std::min(height / screen.y, 1.0f));
    if (capture && capture->Width() == width && capture->Height() == int(height))
        return;
    capture = std::make_shared<RenderTarget>(width, int(height)); // whose alpha says what glows
    camera->target = capture;
    shown->texture = capture->Picture();
    Material copy{.shader = Application::Current().GetRenderer().GetShader("Filters/Copy")}; // nothing lies behind it
    if (height < screen.y)
        copy.keywords = {"SCALED"};
    shown->material = std::make_shared<Material>(std::move(copy));
}

void BattlePicture::Update() {
    waited++;
    FitCapture();
    const Ref<BattleManager> battle = BattleManager::Instance();
    if (!battle)
        return;
    const StageSetting& setting = battle->battleSetting.stage;
    if (setting.id != 0 && std::exchange(askedStage, setting.id) != setting.id)
        stage->CreateBg(setting, {});
    ShowCharacters(*battle);
    ShowShots();
    ShowAura(*battle);
    ShowKnockOuts(*battle);
}

void BattlePicture::ShowCharacters(const BattleManager& battle) {
    if (!IsTurnOf(3))
        return;
    for (const bool isPlayer : {true, false})
        for (const Ref<CharacterBase>& character : battle.GetTeam(isPlayer).charaList)
            if (auto* const known = character->GetGameObject().Get<ActionPicture>()) {
                if (isWaiting)
                    known->SetVisible(false); // it has been drawn
            } else {
                character->GetGameObject().Add<ActionPicture>().Show(*this);
                if (isWaiting)
                    return; // one a frame
            }
}

void BattlePicture::Reveal() {
    isWaiting = false;
    for (const bool isPlayer : {true, false})
        for (const Ref<CharacterBase>& character : BattleManager::Instance()->GetTeam(isPlayer).charaList)
            if (auto* const known = character->GetGameObject().Get<ActionPicture>())
                known->SetVisible(true);
}

/// The blow that does it lights up the whole picture.
void BattlePicture::ShowKnockOuts(const BattleManager& battle) {
    constexpr float BRIGHTEST = 0.8f, SECONDS = 0.35f;
    std::ptrdiff_t now = 0;
    for (const Ref<TeamManager>& team : {battle.playerTeam, battle.enemyTeam})
        now += std::ranges::count_if(team->charaList, [](const auto& character) { return character->IsDeadCause(); });
    float& strength = flash->_color.a;
    strength = now > std::exchange(knockOuts, now)
                   ? BRIGHTEST
                   : std::max(strength - Clock().DeltaTime() * BRIGHTEST / SECONDS, 0.0f);
    flash->SetEnabled(strength > 0);
}

/// Whose side has all cosmos of a kind glows while the players choose.
void BattlePicture::ShowAura(const BattleManager& battle) {
    const FlowRole role = battle.currentFlowRole();
    const bool isChoosing = role >= FlowRole::CommandBegin && role <= FlowRole::CommandEnd;
    if (std::exchange(isAuraShown, isChoosing) == isChoosing)
        return;
    bool doesAnyGlow = false;
    for (const Ref<TeamManager>& team : {battle.playerTeam, battle.enemyTeam}) {
        const bool glows = isChoosing && team->status->variableTeamStatus.IsCosmoMax();
        doesAnyGlow |= glows;
        if (auto* const model = team->activeChara().GetGameObject().Get<CharacterModelManager>())
            model->SetMaterialShaderAuraMask(glows ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1}, true);
    }
    orvelCamera->SetAuraFilterNormalCamera(doesAnyGlow);
}

void BattlePicture::ShowShots() {
    if (HitboxManager::IsExist())
        for (Projectile* const shot : HitboxManager::Instance()->GetGameObject().GetInChildren<Projectile>())
            if (auto* const shooter = shot->Hit().owner->GetGameObject().Get<ActionPicture>();
                shooter && !shot->GetGameObject().Get<ShotPicture>())
                shot->GetGameObject().Add<ShotPicture>().Show(*shooter);
}
