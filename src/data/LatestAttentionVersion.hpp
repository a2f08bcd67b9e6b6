#pragma once

/// The marks of what the gacha and the shops offer anew: the server has a newer version than this device has shown.
struct LatestAttentionVersion {
    static bool IsDispGashaAttention();
    static bool IsDispTradingAttention();
    static bool IsDispShopAttention();

    // The player looks at it now, which the device remembers.
    static void ReflectGasha();
    static void ReflectTrading();
    static void ReflectShop();
};
