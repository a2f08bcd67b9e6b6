#pragma once

#include "engine/core/Component.hpp"

/// What is known of any item by its category and id: its name, its picture, how many the player owns and may own.
class ItemParameter : public Component {};
