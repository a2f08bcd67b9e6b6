/*
 * Declares two row types, chapters and pages of help, which both carry help_type_id, and the group
 * that joins them.
 */
#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

// Named ahead because each row takes the group as a template argument, while the group's
// definition needs the rows.
struct HelpGroup;

/// A page of help.
struct help_content_master : MasterRow<HelpGroup, help_content_master> {
    std::int32_t id = 0;
    std::int16_t help_type_id = 0, help_name = 0, help_detail = 0;
    FIELDS(id, help_type_id, help_name, help_detail)
};

/// A chapter of help.
struct help_list_master : MasterRow<HelpGroup, help_list_master> {
    std::int32_t id = 0;
    std::int16_t help_type_id = 0, help_type_name = 0;
    FIELDS(id, help_type_id, help_type_name)
};

/// Help.
struct HelpGroup : MasterGroup<13, help_content_master, help_list_master> {};
