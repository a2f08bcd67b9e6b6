#pragma once

#include "engine/core/Component.hpp"

/// Does nothing by itself; scenes carry it.
class SceneUpdating : public Component {};
