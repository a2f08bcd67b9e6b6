#include "graphics/stage/BattleSoundField.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/team/TeamManager.hpp"
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/camera/PlayerCamera.hpp"

#include <cmath>

void BattleSoundField::LateUpdate() {
    const Ref<BattleManager> battle = BattleManager::Instance();
    if (!battle || battle->playerTeam->charaList.empty() || battle->enemyTeam->charaList.empty())
        return;
    const CharacterBase& player = battle->playerTeam->activeChara();
    const CharacterBase& enemy = battle->enemyTeam->activeChara();
    const float way = (player.GetTransform().Position() - enemy.GetTransform().Position()).Length();
    const float far = std::clamp(way / BattleSystemParam::Instance()->characterDistance, 0.0f, 1.0f);
    const float left = (1 - GetGameObject().Get<PlayerCamera>()->cameraOffsetXRate) / 2;
    const bool isFilmed = GetGameObject().Get<OrvelCamera>()->isMotionCameraEnabled(); // from anywhere
    const auto pan = [&](Vector2 near, Vector2 distant, float share) {
        const Vector2 ends = near + (distant - near) * far;
        return isFilmed ? 0.5f : std::lerp(ends.x, ends.y, share);
    };
    if (auto* const sounds = player.GetGameObject().Get<CharacterSoundPlayer>())
        sounds->SetPanAisac(pan(playerPanNear, playerPanFar, left));
    if (auto* const sounds = enemy.GetGameObject().Get<CharacterSoundPlayer>()) {
        sounds->SetPanAisac(pan(enemyPanNear, enemyPanFar, 1 - left));
        sounds->SetVolumeAisac(isFilmed ? 1 : std::lerp(enemyVolumeNear, enemyVolumeFar, far));
    }
}
