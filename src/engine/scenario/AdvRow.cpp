#include "engine/scenario/AdvRow.hpp"

#include "engine/text/ParseNumber.hpp"

#include <sstream>
#include <stdexcept>

Vector3 ParseVector(const std::string& text, Vector3 other) {
    if (const auto all = TryParseNumber<float>(text))
        return {*all, *all, *all};
    std::istringstream parts(text);
    for (std::string part; parts >> part;) {
        if (part.size() < 3 || part[1] != '=' || part[0] < 'x' || part[0] > 'z')
            throw std::runtime_error(text + " is no vector");
        (part[0] == 'x' ? other.x : part[0] == 'y' ? other.y : other.z) = ParseNumber<float>(part.substr(2));
    }
    return other;
}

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
