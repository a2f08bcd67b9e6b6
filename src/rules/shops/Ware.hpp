#pragma once

#include "engine/format/DateTime.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"

#include <optional>

/// Something that a shop offers. Rows, dialogs and purchases know nothing else of it, whichever shop it is.
struct Ware {
    using Item = Zephyk::Api::Item;
    enum class Shop { Packages, Exchange };

    Shop shop = Shop::Packages;
    std::int32_t id = 0;
    std::string name, details;
    std::string picture;                // of a package; anything else shows what it is
    std::vector<Item> contents, extras; // of one
    Item price;                         // of one
    std::int32_t remaining = -1;        // so often the player may still have it; without end below 0
    bool isOnSale = false;
    DateTime startDate, endDate;

    /// Packages that the tables don't know are left out, and logged.
    static std::vector<Ware> Of(const std::vector<Zephyk::Api::PackageProduct>& packages);
    static Ware Of(const Zephyk::Api::TradingGroupSummary& group, const Zephyk::Api::TradingItemSummary& item);

    /// What an item is for.
    static std::string DetailsOf(std::int32_t itemType, std::int32_t itemId);

    /// What the player has of that with which it is paid.
    std::int64_t Purse() const;
    bool IsPayable() const { return Purse() >= price.itemCount; }
    bool IsLimited() const { return remaining >= 0; }
    /// There is some left, and the player has room for it.
    bool IsToBeHad() const;
    /// So many can be taken at once; at least one, which may be too dear.
    std::int32_t MostAtOnce() const;
    /// Of what is in it, when that is one thing.
    std::optional<std::int64_t> Owned() const;
    /// How much room for equipment it makes. It does so at once, while all else comes as a present.
    std::int64_t BagRoom() const;
    /// Until it is gone, while it is there.
    std::optional<TimeSpan> TimeLeft() const;

    /// What its shop says; each names a text.
    struct Words {
        const char *take, *sure, *done, *where;
    };
    const Words& ShopWords() const;
    std::string PriceName() const;
    /// "sure", with all that is to be known.
    std::string QuestionFor(std::int32_t count) const;
};
