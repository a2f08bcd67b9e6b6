#pragma once

#include "protocol/api/Equipment.hpp"

namespace StandIn {

/// The pieces of equipment that a player owns. A new one has six.
struct Equipment {
    std::vector<Zephyk::Api::EquipmentInfo> owned;
    FIELDS(owned, lastInsId)

    Equipment();

    Zephyk::Api::EquipmentInfo& Add(std::int32_t equipmentId);

    /// Refuses when the player doesn't own it.
    Zephyk::Api::EquipmentInfo& Find(std::int64_t equipmentInsId);

private:
    std::int64_t lastInsId = 1000;
};

}
