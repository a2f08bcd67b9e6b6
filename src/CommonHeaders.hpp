#pragma once

// What nearly every source includes, read once for all (CMakeLists.txt). Only what seldom changes belongs here, for
// each change compiles everything again. Sources still include what they use.

#include "engine/core/Event.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/records/Records.hpp"
#include "engine/ui/Toolkit.hpp"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>
