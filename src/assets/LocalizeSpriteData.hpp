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
    struct Home {
        std::string btnStory, btnOnline, btnMission;
        FIELDS(btnStory, btnOnline, btnMission)
    };
    FIELDS(battleResultSprite, commonSprite, homeSprite)

    const BattleResult& BattleResultSprite() const { return battleResultSprite; }
    const Common& CommonSprite() const { return commonSprite; }
    const Home& HomeSprite() const { return homeSprite; }

private:
    BattleResult battleResultSprite;
    Common commonSprite;
    Home homeSprite;
};

/// The large words of battles, likewise.
class LocalizeBattleSpriteData : public DataAsset {
public:
    struct Announce {
        std::string fight, ko, finish, timeUp, win, lose, draw;
        FIELDS(fight, ko, finish, timeUp, win, lose, draw)
    };
    FIELDS(announceData)

    const Announce& AnnounceData() const { return announceData; }

private:
    Announce announceData;
};
