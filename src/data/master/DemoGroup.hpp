#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct DemoGroup;

/// A piece of the story that is shown, and what it belongs to.
struct demo : MasterRow<DemoGroup, demo> {
    enum class RelatedIdType { None = -1, StoryTop, StoryMaster, RankingEventGroup, StoryMasterByAfterBattle };

    std::int32_t demo_id = 0;
    std::int32_t related_id_type = 0; // of RelatedIdType
    std::int32_t related_id = 0;
    FIELDS(demo_id, related_id_type, related_id)

    /// -1 when nothing is shown there.
    static std::int32_t GetDemoProductionId(RelatedIdType type, std::int32_t relatedId);
};

/// Scenes of the story.
struct DemoGroup : MasterGroup<17, demo> {};
