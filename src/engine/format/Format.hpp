#pragma once

#include "engine/format/Culture.hpp"

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// What a placeholder is filled with. A float is shown with the digits that it holds for sure, which are fewer.
using FormatValue = std::variant<std::int64_t, double, float, std::string>;

/// Fills the placeholders of a composite format: "{0}", with a width "{0,5}", with a number format "{0:D4}", "{0:#,0}",
/// "{0:+00.00;-00.00;}". Braces are doubled to stand for themselves. Throws when the pattern is malformed.
std::string Format(std::string_view pattern, const std::vector<FormatValue>& values,
                   const Culture& culture = Culture::Shown());

/// One number in one format, such as "N0", "f1", "X2", "P0" or "#,0.00".
std::string FormatNumber(double number, std::string_view format, const Culture& culture = Culture::Shown());
std::string FormatNumber(float number, std::string_view format, const Culture& culture = Culture::Shown());
std::string FormatNumber(std::int64_t number, std::string_view format, const Culture& culture = Culture::Shown());
