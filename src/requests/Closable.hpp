#pragma once

#include <cstdint>

/// The parts of the game that the server can close for a while.
enum class Closable { Nothing, Shop, RatingBattle, Gasha, Story, Trading };

/// What a refused request tells then.
struct MaintenanceStatus {
    static constexpr std::int16_t SHOP = 30002, RATINGBATTLE = 30003, GASHA = 30004, MAINSTORY = 30005,
                                  EVENTSTORY = 30006, TRAINSTORY = 30007, TRADING = 30008, RANKINGEVENT = 30009;
};

/// The status tells that this part is closed.
constexpr bool IsClosed(Closable part, std::int16_t status) {
    using Status = MaintenanceStatus;
    switch (part) {
    case Closable::Shop:
        return status == Status::SHOP;
    case Closable::RatingBattle:
        return status == Status::RATINGBATTLE;
    case Closable::Gasha:
        return status == Status::GASHA;
    case Closable::Trading:
        return status == Status::TRADING;
    case Closable::Story:
        return status == Status::MAINSTORY || status == Status::EVENTSTORY || status == Status::TRAINSTORY ||
               status == Status::RANKINGEVENT;
    case Closable::Nothing:
        break;
    }
    return false;
}
