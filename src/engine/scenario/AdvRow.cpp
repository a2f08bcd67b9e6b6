#include "engine/scenario/AdvRow.hpp"

#include "engine/format/ParseNumber.hpp"

#include <stdexcept>

std::string AdvRow::Get(const std::string& column, const std::string& other) const {
    const auto found = columns.find(column);
    return found == columns.end() || found->second.empty() ? other : found->second;
}

float AdvRow::Number(const std::string& column, float other) const {
    const std::string text = Get(column);
    return text.empty() ? other : ParseNumber<float>(text);
}

const std::string& AdvRow::Need(const std::string& column) const {
    const auto found = columns.find(column);
    if (found == columns.end() || found->second.empty())
        throw std::runtime_error("a row \"" + command + "\" needs its column " + column);
    return found->second;
}
