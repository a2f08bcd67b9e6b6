#pragma once

#include "assets/sound/SoundPlayer.hpp"
#include "battle/EventDispatcher.hpp"

class StageData;

/// A battle's music: that of its stage, then that of its result. Beneath the first one hears the place itself, unless
/// the battle stands still.
class BattleBgmPlayer : public SoundPlayer, public IEventListener {
public:
    FIELDS_OF(SoundPlayer)

    void Start() override;
    void OnDestroy() override;
    /// Has the sheets registered. A stage may have no music, and be silent.
    void Setup(const StageData& stage);
    void OnReceiveEvent(const EventParam& param) override;
    /// While a scene is told: it has music of its own.
    void Hush(bool isHushed);

private:
    static constexpr const char *resultWinBgmCueSheetName = "bgm_result_win",
                                *resultLoseBgmCueSheetName = "bgm_result_lose";

    std::string currentBgmCueSheetName, placeCueSheetName;
    int placeIndex = -1;
};
