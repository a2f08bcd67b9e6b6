#pragma once

#include "engine/core/Component.hpp"

/// A part of the engine's own toolkit: a scene builds a new one for each field that refers to one. Fields that refer to
/// the client's classes share what already stands above them.
class ToolkitComponent : public Component {};
