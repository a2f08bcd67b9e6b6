#pragma once

/// The marks of what the gacha and the shops offer anew: the server has a newer version than this device has shown.
/// Whoever reflects one also writes the device's record.
struct LatestAttentionVersion {
    static bool IsDispGashaAttention();
    static bool IsDispTradingAttention();
    static bool IsDispShopAttention();

    // The player looks at it now.
    static void ReflectGasha();
    static void ReflectTrading();
    static void ReflectShop();
};
