#pragma once

#include "data/player/Account.hpp"
#include "engine/core/Routine.hpp"

/// The news, which have a server of their own.
struct InformationFunction {
    using Notice = Mirror::InformationData::Data;

    /// In the player's language, with his own dates. Empty when there are none to be had.
    static Routine GetJson(CallbackOf<std::vector<Notice>> onRead, bool isAwaited = true);
    /// Learns them anew, and keeps them in the player's mirror.
    static Routine UpdateProc(bool isAwaited = true);
    /// The same for a mark beside a button, which the player doesn't wait for.
    static Routine AttentionUpdate() { return UpdateProc(false); }

    /// Nothing when the mirror's news don't hold it.
    static const Notice* Find(std::int32_t id);
    static bool IsUnread(std::int32_t id);
    static bool HasUnread();

    /// Texts name addresses below the folder of their language.
    static std::string WithAddresses(std::string text);

    /// The name of a category, and its icon.
    static std::string GetInfomationType(std::int32_t category);
    static std::string GetIcon(std::int32_t category);
    /// Where its picture lies; empty when it has none.
    static std::string BannerAddress(const Notice& notice);
};
