#include "engine/drawing/Blending.hpp"

#include <GLES3/gl3.h>

#include <algorithm>
#include <span>
#include <sstream>
#include <stdexcept>
#include <string_view>

namespace {

struct Word {
    std::string_view name;
    unsigned value;
};

// In the order of the numbers that properties give.
constexpr Word FACTORS[] = {
    {"zero", GL_ZERO},
    {"one", GL_ONE},
    {"dstColor", GL_DST_COLOR},
    {"srcColor", GL_SRC_COLOR},
    {"oneMinusDstColor", GL_ONE_MINUS_DST_COLOR},
    {"srcAlpha", GL_SRC_ALPHA},
    {"oneMinusSrcColor", GL_ONE_MINUS_SRC_COLOR},
    {"dstAlpha", GL_DST_ALPHA},
    {"oneMinusDstAlpha", GL_ONE_MINUS_DST_ALPHA},
    {"srcAlphaSaturate", GL_SRC_ALPHA_SATURATE},
    {"oneMinusSrcAlpha", GL_ONE_MINUS_SRC_ALPHA},
};
constexpr Word OPERATORS[] = {
    {"add", GL_FUNC_ADD},
    {"subtract", GL_FUNC_SUBTRACT},
    {"reverseSubtract", GL_FUNC_REVERSE_SUBTRACT},
};
constexpr std::array<std::span<const Word>, 3> KNOWN{FACTORS, FACTORS, OPERATORS};

}

Blending::Blending(const std::string& words) : isOn(true) {
    std::istringstream stream(words);
    for (std::size_t i = 0; i < parts.size(); i++) {
        std::string word(KNOWN[i].front().name);
        stream >> word;
        const auto known = std::ranges::find(KNOWN[i], word, &Word::name);
        if (word.starts_with('_'))
            parts[i].property = word;
        else if (known != KNOWN[i].end())
            parts[i].value = known->value;
        else
            throw std::runtime_error("unknown blending: " + word);
    }
}

void Blending::Use(const std::function<float(const std::string&)>& valueOf) const {
    if (!isOn)
        return glDisable(GL_BLEND);
    std::array<unsigned, 3> values{};
    for (std::size_t i = 0; i < parts.size(); i++) {
        values[i] = parts[i].value;
        if (parts[i].property.empty())
            continue;
        const float number = valueOf(parts[i].property);
        const bool isKnown = number >= 0 && number < static_cast<float>(KNOWN[i].size());
        values[i] = KNOWN[i][isKnown ? static_cast<std::size_t>(number) : 0].value;
    }
    glEnable(GL_BLEND);
    glBlendFuncSeparate(values[0], values[1], GL_ONE, GL_ONE_MINUS_SRC_ALPHA); // whatever the colours do
    glBlendEquationSeparate(values[2], GL_FUNC_ADD);
}
