#pragma once

#include "assets/data/ProductionData.hpp"
#include "assets/holders/HolderBase.hpp"
#include "engine/format/Format.hpp"

#include <array>

/// Holds pictures that each lie in a bundle of their own, which is named as they are.
class PictureHolder : public HolderBase {
public:
    FIELDS()

    /// By the last part of its name, which tables and the server give.
    void AddAsset(const std::string& assetName, Callback onFinish) {
        AddPicture(CREATIVE + assetName, std::move(onFinish));
    }
    /// As images name it; empty when it isn't held.
    std::string GetAsset(const std::string& assetName) const { return GetPicture(CREATIVE + assetName); }

protected:
    static constexpr const char* CREATIVE = "ui/texture/creative/";

    void AddPicture(const std::string& name, Callback onFinish) {
        if (GetPicture(name).empty())
            Load(0, nextId++, SourceOf<Sprite>(name), std::move(onFinish));
        else
            onFinish();
    }
    std::string GetPicture(const std::string& name) const { return FindSprite(0, name); }

private:
    std::int32_t nextId = 0;
};

/// What draws show: their large pictures, the film that brings the characters, and the words that tell the player what
/// to do in it.
class GachaHolder : public PictureHolder {
public:
    enum class Words { Hold, Release, New, Tap };

    void AddTopSprite(std::int32_t seriesId, Callback onFinish) { AddAsset(NameOf(seriesId), std::move(onFinish)); }
    std::string GetTopSprite(std::int32_t seriesId) const { return GetAsset(NameOf(seriesId)); }
    void AddWordSprite(Words words, Callback onFinish) { AddPicture(NameOf(words), std::move(onFinish)); }
    std::string GetWordSprite(Words words) const { return GetPicture(NameOf(words)); }
    void AddProductionData(std::int32_t productionId, Callback onFinish) {
        Load(PRODUCTION, productionId, SourceOf<GachaProductionData>(Format("gacha/production_{0:D2}", {productionId})),
             std::move(onFinish));
    }
    /// Absent when it isn't held.
    std::shared_ptr<const GachaProductionData> GetProductionData(std::int32_t productionId) const {
        return Get<GachaProductionData>(PRODUCTION, productionId).Get();
    }

private:
    static constexpr int PRODUCTION = 1; // a tag of its own

    static std::string NameOf(Words words) {
        constexpr std::array NAMES{"hold", "release", "new", "text_tap"};
        return std::string("ui/texture/gasha_") + NAMES[std::size_t(words)];
    }
    static std::string NameOf(std::int32_t seriesId) { return Format("gasha_top_{0:D5}", {seriesId}); }
};

/// The banners of exchanges. Those of medals say what they are, in the player's language.
class ExchangeShopHolder : public PictureHolder {
public:
    void AddMedalBanner(const std::string& name, Callback onFinish) {
        AddPicture(LOCALIZED + name, std::move(onFinish));
    }
    std::string GetMedalBanner(const std::string& name) const { return GetPicture(LOCALIZED + name); }

private:
    static constexpr const char* LOCALIZED = "ui/texture/localize/";
};

/// The pictures above the days of login bonuses.
class LoginBonusHolder : public PictureHolder {
public:
    /// Of an event. Those of beginners and of players who come back have names.
    static std::string NameOf(std::int32_t bonusId) { return Format("login_{0}", {bonusId}); }
};

/// The pictures of mission types, for rows and for the head of a list.
class MissionHolder : public PictureHolder {
public:
    enum class BannerType { MissionListSmall, MissionListLarge };

    void AddBannerData(std::int32_t missionType, BannerType type, Callback onFinish) {
        AddPicture(NameOf(missionType, type), std::move(onFinish));
    }
    std::string GetBannerData(std::int32_t missionType, BannerType type) const {
        return GetPicture(NameOf(missionType, type));
    }

private:
    static std::string NameOf(std::int32_t missionType, BannerType type) {
        return Format("ui/texture/localize/mission/{0}_missiontype{1:D4}",
                      {type == BannerType::MissionListSmall ? "hba" : "wba", missionType});
    }
};
