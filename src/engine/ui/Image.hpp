#pragma once

#include "engine/ui/Graphic.hpp"

class Image : public Graphic {};
