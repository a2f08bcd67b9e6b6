/*
 * Finds a scene by scanning the rows in order, so the first match wins.
 */
#include "data/master/DemoGroup.hpp"

std::int32_t demo::GetDemoProductionId(RelatedIdType type, std::int32_t relatedId) {
    for (const demo& row : data())
        if (row.related_id_type == std::int32_t(type) && row.related_id == relatedId)
            return row.demo_id;
    return -1;
}
