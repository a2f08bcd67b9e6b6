#include "scenes/gacha/GachaScripts.hpp"

#include "engine/animation/Animator.hpp"
#include "engine/animation/FixedTime.hpp"
#include "orvel/DocumentRoot.hpp"
#include "shell/chrome/GeneralRoot.hpp"

void GachaPlayInputHud::OnInvoke(OrvelEngine&, std::uint32_t handlingFlag, std::int32_t&) const {
    const Ref<GachaProductionManager> film = GachaProductionManager::Instance();
    if (film && (handlingFlag & KeyHandlingFlag::OnEnter) && !spriteInfo.empty()) {
        const auto size = std::size_t(film->GetGimicParamValue(gimicName));
        film->PlayInputHudIntro(hudType, spriteInfo[size < spriteInfo.size() ? size : 0].scale);
    }
    if (film && (handlingFlag & KeyHandlingFlag::OnTerminate))
        film->PlayInputHudOutro(hudType);
}

void GachaInputCheck::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    if (handlingFlag & KeyHandlingFlag::OnTerminate)
        engine.ResetEvaluatorEvent();
}

void GachaPullInput::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    const Ref<GachaProductionManager> film = GachaProductionManager::Instance();
    if (!film || (handlingFlag & KeyHandlingFlag::OnSkip))
        return;
    const bool isOver = handlingFlag & KeyHandlingFlag::OnTerminate;
    film->SetPullEnabled(!isOver);
    OrvelCamera& camera = *film->view->orvelCamera;
    if (isOver)
        return camera.SetCameraActive(false, engine.GetGameObject(), nullptr);
    const float time = (beginFrame + film->UpdatePullRate() * (endFrame - beginFrame)) / Orvel::FRAMES_PER_SECOND;
    if (auto* const animator = engine.GetGameObject().Get<Animator>(); animator && !charaMotion.empty())
        CrossFadeInFixedTime(*animator, charaMotion, 0, 0, time);
    if (cameraMotion.empty())
        return;
    camera.SetCameraActive(true, engine.GetGameObject(), &engine.GetGameObject());
    camera.ChangeAnimatorPose(cameraMotion, 0, time, 0);
    camera.positionBlendRate = camera.rotationBlendRate = camera.scaleBlendRate = 1;
}

void GachaRequestEnd::OnInvoke(OrvelEngine&, std::uint32_t handlingFlag, std::int32_t&) const {
    if (const Ref<GachaProductionManager> film = GachaProductionManager::Instance();
        film && (handlingFlag & KeyHandlingFlag::Passed))
        film->RequestGachaEnd(false);
}

void StartGachaBgm::OnInvoke(OrvelEngine&, std::uint32_t handlingFlag, std::int32_t&) const {
    if (handlingFlag & KeyHandlingFlag::Passed)
        GeneralRoot::Instance()->PlayBgm(BgmState::GachaProduction);
}

void ChangeGachaBgmBlock::OnInvoke(OrvelEngine&, std::uint32_t handlingFlag, std::int32_t&) const {
    if (handlingFlag & KeyHandlingFlag::Passed)
        GeneralRoot::Instance()->SetNextBlock(blockIndex);
}
