#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// What a composite format such as "{0:D4} / {1:#,0}" is given.
using FormatValue = std::variant<std::int64_t, double, std::string>;

/// Fills the placeholders of the pattern.
std::string Format(std::string_view pattern, const std::vector<FormatValue>& values);
