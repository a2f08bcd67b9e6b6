#pragma once

#include "engine/assets/DataAsset.hpp"

#include <string>

/// The pictures with words in them, in one language: the names of their sprites. What isn't there is empty.
class LocalizeSpriteData : public DataAsset {
public:
    struct BattleResult {
        std::string win, lose, draw, clear, failed, rankUp, rankDown, friendShipLevelUp;
        FIELDS(win, lose, draw, clear, failed, rankUp, rankDown, friendShipLevelUp)
    };
    struct Common {
        std::string cmn_txtLevelUp, hed_btnMenu, cmn_txtEnergy, cmn_txtZlv, cmn_txtGetTag, cmn_txtVS, cmn_txtNew;
        FIELDS(cmn_txtLevelUp, hed_btnMenu, cmn_txtEnergy, cmn_txtZlv, cmn_txtGetTag, cmn_txtVS, cmn_txtNew)
    };
    struct RankUp {
        std::string ran_txtLimitOver;
        FIELDS(ran_txtLimitOver)
    };
    struct OnlineBattle {
        std::string online_btnCasualMatch, online_btnRatingMatch;
        FIELDS(online_btnCasualMatch, online_btnRatingMatch)
    };
    struct Character {
        std::string charaInfo_txtRaritySymbol_EXTREAM, charaInfo_txtRaritySymbol_HERO,
            charaInfo_txtRaritySymbol_SPARKING, mChaIco_txtRarityEX, mChaIco_txtRarityHE, mChaIco_txtRaritySP;
        FIELDS(charaInfo_txtRaritySymbol_EXTREAM, charaInfo_txtRaritySymbol_HERO, charaInfo_txtRaritySymbol_SPARKING,
               mChaIco_txtRarityEX, mChaIco_txtRarityHE, mChaIco_txtRaritySP)
    };
    struct Home {
        std::string btnStory, btnOnline, btnMission;
        FIELDS(btnStory, btnOnline, btnMission)
    };
    struct GashaSpriteData {
        std::string gashaSprite_New, gashaSprite_EXTREAM, gashaSprite_HERO, gashaSprite_SPARKING;
        FIELDS(gashaSprite_New, gashaSprite_EXTREAM, gashaSprite_HERO, gashaSprite_SPARKING)
    };
    FIELDS(battleResultSprite, commonSprite, rankUpSprite, onlineBattleSprite, characterSprite, homeSprite, gashaSprite)

    BattleResult battleResultSprite;
    Common commonSprite;
    RankUp rankUpSprite;
    OnlineBattle onlineBattleSprite;
    Character characterSprite;
    Home homeSprite;
    GashaSpriteData gashaSprite;
};

/// The words of battles, likewise.
class LocalizeBattleSpriteData : public DataAsset {
public:
    struct Announce {
        std::string actionFirst, actionAfter, damageCritical, damageWeak, damageResist, dodgePlayer, dodgeEnemy, fight,
            ko, finish, timeUp, win, lose, draw, doubleKo, doubleFinish, speedCounter;
        FIELDS(actionFirst, actionAfter, damageCritical, damageWeak, damageResist, dodgePlayer, dodgeEnemy, fight, ko,
               finish, timeUp, win, lose, draw, doubleKo, doubleFinish, speedCounter)
    };
    struct Hud {
        std::string charge, turn, finalTurn, actionReadyPlayer_01, actionReadyPlayer_02, actionReadyEnemy_01,
            actionReadyEnemy_02, autoButtonOff, autoButtonOn, fastForwardButton;
        FIELDS(charge, turn, finalTurn, actionReadyPlayer_01, actionReadyPlayer_02, actionReadyEnemy_01,
               actionReadyEnemy_02, autoButtonOff, autoButtonOn, fastForwardButton)
    };
    struct JudgmentGame {
        std::string description, caption, judgmentWin, judgmentLose;
        FIELDS(description, caption, judgmentWin, judgmentLose)
    };
    struct BattleStyleName {
        std::string offense, defense, buffer, jamer;
        FIELDS(offense, defense, buffer, jamer)
    };
    FIELDS(announceData, hudData, judgmentGameData, battleStyleName)

    Announce announceData;
    Hud hudData;
    JudgmentGame judgmentGameData;
    BattleStyleName battleStyleName;
};
