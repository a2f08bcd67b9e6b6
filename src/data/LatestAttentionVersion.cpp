/*
 * Compares the versions in the player's data with those saved on the device: a saved 3 against a 4
 * shows the mark, equal numbers don't. The Reflect functions pass the player's versions on to the
 * saved ones and then save them.
 */
#include "data/LatestAttentionVersion.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"

namespace {

using VerType = Saved::LatestAttentionVersion::VerType;

}

bool LatestAttentionVersion::IsDispGashaAttention() {
    return Saves().latestAttentionVersion.GashaVersion() < Player().latestAttentionVersion.gashaVersion;
}

bool LatestAttentionVersion::IsDispTradingAttention() {
    // The flag shows the mark whatever the versions are, and ReflectTrading leaves it alone.
    return Player().latestAttentionVersion.isTradingUnreshuffled ||
           Saves().latestAttentionVersion.TradingVersion() < Player().latestAttentionVersion.tradingVersion;
}

bool LatestAttentionVersion::IsDispShopAttention() {
    // Items and packages have versions of their own, and either one is enough for the mark.
    return Saves().latestAttentionVersion.ShopItemVersion() < Player().latestAttentionVersion.shopItemVersion ||
           Saves().latestAttentionVersion.ShopPackageVersion() < Player().latestAttentionVersion.shopPackageVersion;
}

void LatestAttentionVersion::ReflectGasha() {
    Saves().latestAttentionVersion.UpdateVersion(VerType::Gasha, Player().latestAttentionVersion.gashaVersion);
    Saves().latestAttentionVersion.Save();
}

void LatestAttentionVersion::ReflectTrading() {
    Saves().latestAttentionVersion.UpdateVersion(VerType::Trading, Player().latestAttentionVersion.tradingVersion);
    Saves().latestAttentionVersion.Save();
}

// Both versions are brought up to date before the one save, as either could keep the mark up.
void LatestAttentionVersion::ReflectShop() {
    Saves().latestAttentionVersion.UpdateVersion(VerType::ShopItem, Player().latestAttentionVersion.shopItemVersion);
    Saves().latestAttentionVersion.UpdateVersion(VerType::ShopPackage,
                                                 Player().latestAttentionVersion.shopPackageVersion);
    Saves().latestAttentionVersion.Save();
}
