#include "data/LatestAttentionVersion.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"

namespace {

using VerType = Saved::LatestAttentionVersion::VerType;

const Mirror::LatestAttentionVersionData& Newest() {
    return UserDataRoot::Instance()->userData->latestAttentionVersion;
}

Saved::LatestAttentionVersion& Shown() {
    return UserDataRoot::Instance()->localSaveData->latestAttentionVersion;
}

}

bool LatestAttentionVersion::IsDispGashaAttention() {
    return Shown().GashaVersion() < Newest().gashaVersion;
}

bool LatestAttentionVersion::IsDispTradingAttention() {
    return Newest().isTradingUnreshuffled || Shown().TradingVersion() < Newest().tradingVersion;
}

bool LatestAttentionVersion::IsDispShopAttention() {
    return Shown().ShopItemVersion() < Newest().shopItemVersion ||
           Shown().ShopPackageVersion() < Newest().shopPackageVersion;
}

void LatestAttentionVersion::ReflectGasha() {
    Shown().UpdateVersion(VerType::Gasha, Newest().gashaVersion);
    Shown().Save();
}

void LatestAttentionVersion::ReflectTrading() {
    Shown().UpdateVersion(VerType::Trading, Newest().tradingVersion);
    Shown().Save();
}

void LatestAttentionVersion::ReflectShop() {
    Shown().UpdateVersion(VerType::ShopItem, Newest().shopItemVersion);
    Shown().UpdateVersion(VerType::ShopPackage, Newest().shopPackageVersion);
    Shown().Save();
}
