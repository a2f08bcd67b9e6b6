#pragma once

#include <cstddef>

/// Grows whenever objects or components come, go, move or change their activity, so that what was read from the tree
/// can be kept until then. It says nothing of fields.
inline std::size_t treeVersion = 0;
