// Linked into each test whose servers ask the design tables: they know those of this source tree.

#include "standin/DesignTables.hpp"
#include "support/engine/ContentFolder.hpp"

namespace {

[[maybe_unused]] const bool isKnown = (StandIn::SetDesignContent(Content(CONTENT_FOLDER)), true);

}
