#include "hud/AnnounceViewManager.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "battle/sound/BattleCueSheetManager.hpp"
#include "hud/HudSound.hpp"

#include <optional>

namespace {

/// The blow that ends a battle.
void PlayLastHit() {
    constexpr int LAST_HIT = 4;
    if (GeneralRoot::IsExist())
        GeneralRoot::Instance()->SysSoundPlayer()->PlaySound(BattleCueSheetManager::commonCueSheetName, LAST_HIT);
}

}

void AnnounceViewManager::PlayAnimation(AnnounceType type) {
    using Words = LocalizeBattleSpriteData::Announce;
    struct Announce {
        std::string Words::* word;
        const char* inState;
        std::optional<SystemSound> sound;
        bool isStaying = false;
    };
    constexpr const char *STAMP = "B_Hud_Announce_Top_FinishKo_In", *RISE = "B_Hud_Announce_Top_FightWin_In",
                         *USUAL = "B_Hud_Top_In";
    static constexpr std::array<Announce, 9> ANNOUNCES{{{&Words::fight, RISE, SystemSound::Hud_Battle_Intro_Fight},
                                                        {&Words::ko, STAMP, {}},
                                                        {&Words::finish, STAMP, {}},
                                                        {&Words::timeUp, USUAL, SystemSound::Hud_Result_TimeUp},
                                                        {&Words::win, RISE, SystemSound::Hud_Result_Win, true},
                                                        {&Words::lose, USUAL, SystemSound::Hud_Result_Lose, true},
                                                        {&Words::draw, USUAL, {}, true},
                                                        {&Words::doubleKo, STAMP, {}},
                                                        {&Words::doubleFinish, STAMP, {}}}};
    const Announce& announce = ANNOUNCES.at(std::size_t(type));
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    const auto pictures = assets ? assets->commonHolder->GetLocalizeBattleSpriteData() : nullptr;
    const std::string word = pictures ? pictures->announceData.*announce.word : announceImage->sprite;
    if (std::exchange(announceImage->sprite, word) == word && popup->IsPlaying()) // both sides ask for it
        return;
    popup->Show(announce.inState, announce.isStaying);
    if (announce.sound)
        PlaySound(*announce.sound);
    if (type == AnnounceType::Finish || type == AnnounceType::DoubleFinish)
        PlayLastHit();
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
