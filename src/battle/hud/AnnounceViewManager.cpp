#include "battle/hud/AnnounceViewManager.hpp"

#include "assets/LanguageMasterData.hpp"
#include "battle/hud/HudSound.hpp"

#include <optional>

void AnnounceViewManager::PlayAnimation(AnnounceType type) {
    struct Announce {
        const char* text;
        const char* inState;
        std::optional<SystemSound> sound;
        bool isStaying = false;
    };
    constexpr const char *STAMP = "B_Hud_Announce_Top_FinishKo_In", *RISE = "B_Hud_Announce_Top_FightWin_In",
                         *USUAL = "B_Hud_Top_In";
    static constexpr std::array<Announce, 9> ANNOUNCES{{{"BTL_0910", RISE, SystemSound::Hud_Battle_Intro_Fight},
                                                        {"BTL_0911", STAMP, {}},
                                                        {"BTL_0912", STAMP, {}},
                                                        {"BTL_0913", USUAL, SystemSound::Hud_Result_TimeUp},
                                                        {"BTL_0914", RISE, SystemSound::Hud_Result_Win, true},
                                                        {"BTL_0915", USUAL, SystemSound::Hud_Result_Lose, true},
                                                        {"BTL_0916", USUAL, {}, true},
                                                        {"BTL_0911", STAMP, {}},
                                                        {"BTL_0912", STAMP, {}}}};
    const Announce& announce = ANNOUNCES.at(std::size_t(type));
    announceText->SetText(LanguageMasterData::GetLocalizeText(announce.text));
    popup->Show(announce.inState, announce.isStaying);
    if (announce.sound)
        PlaySound(*announce.sound);
}

void AnnounceViewManager::PlayAnimationBattleResult(BattleManager::Result result) {
    using enum BattleManager::Result;
    switch (result) {
    case Undecided:
        return;
    case Win:
        return PlayAnimation(AnnounceType::Win);
    case Draw:
        return PlayAnimation(AnnounceType::Draw);
    case Lose:
    case Unjust:
        return PlayAnimation(AnnounceType::Lose);
    case PendByTimeup:
        return PlayAnimation(AnnounceType::TimeUp);
    case PendByStandbyPhase:
    case PendByClear:
        return PlayAnimation(AnnounceType::Finish);
    }
}
