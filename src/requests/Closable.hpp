#pragma once

#include "protocol/api/StatusCode.hpp"

/// The parts of the game that the server can close for a while.
enum class Closable { Nothing, Shop, RatingBattle, Gasha, Story, Trading };

/// The status of a refusal tells that this part is closed.
constexpr bool IsClosed(Closable part, std::int16_t status) {
    using Status = Zephyk::Api::StatusCode;
    switch (part) {
    case Closable::Shop:
        return status == Status::ERROR_MAINTENANCE_SHOP;
    case Closable::RatingBattle:
        return status == Status::ERROR_MAINTENANCE_RATINGBATTLE;
    case Closable::Gasha:
        return status == Status::ERROR_MAINTENANCE_GASHA;
    case Closable::Trading:
        return status == Status::ERROR_MAINTENANCE_TRADING;
    case Closable::Story:
        return status == Status::ERROR_MAINTENANCE_MAINSTORY || status == Status::ERROR_MAINTENANCE_EVENTSTORY ||
               status == Status::ERROR_MAINTENANCE_TRAINSTORY || status == Status::ERROR_MAINTENANCE_RANKINGEVENT ||
               status == Status::ERROR_MAINTENANCE_INSTRUCTION;
    case Closable::Nothing:
        break;
    }
    return false;
}
