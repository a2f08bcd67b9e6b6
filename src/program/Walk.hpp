#pragma once

#include "program/Client.hpp"

/// Walks through the whole game without a player, or shows the one scene that is wanted, and leaves a picture of each
/// screen.
void TakePictures(const Content& content, const Hosts& hosts, const Arguments& arguments);
