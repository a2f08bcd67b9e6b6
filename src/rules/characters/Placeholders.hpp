#pragma once

#include "data/master/AbilityGroup.hpp"

#include <functional>
#include <string>

/// Replaces everything in braces by what the function says of it.
std::string FillPlaceholders(const std::string& text,
                             const std::function<std::string(const std::string& key)>& valueOf);

/// Texts of skills name numbers of an ability's five effects: "pa1" to "pa5" are parameters, "tu1" to "tu5" turns.
struct SkillPlaceholder {
    enum class Kind { None, Param, TurnCount };

    Kind kind = Kind::None;
    int effect = 0; // from 1 on

    static SkillPlaceholder Find(const std::string& key);
    std::int32_t ParamOf(const ability_master& ability) const;
    std::int32_t TurnCountOf(const ability_master& ability) const;
};
