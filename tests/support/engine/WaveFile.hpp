#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// A sound file in which each value lasts for so many moments: easy to find again in what is heard.
std::string WaveFileOfSteps(const std::vector<float>& values, int length, int rate = 48000);
