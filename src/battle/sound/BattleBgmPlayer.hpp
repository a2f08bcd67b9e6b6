#pragma once

#include "assets/sound/SoundPlayer.hpp"
#include "battle/EventDispatcher.hpp"

/// A battle's music: that of its stage, then that of its result.
class BattleBgmPlayer : public SoundPlayer, public IEventListener {
public:
    FIELDS_OF(SoundPlayer)

    void Start() override;
    void OnDestroy() override;
    /// Has the sheets registered. A stage may have no music.
    void Setup(const std::string& stageBgmCueSheet);
    void OnReceiveEvent(const EventParam& param) override;

private:
    static constexpr const char *resultWinBgmCueSheetName = "bgm_result_win",
                                *resultLoseBgmCueSheetName = "bgm_result_lose";

    std::string currentBgmCueSheetName;
};
