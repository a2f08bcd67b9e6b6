#include "rules/characters/Placeholders.hpp"

std::string FillPlaceholders(const std::string& text,
                             const std::function<std::string(const std::string& key)>& valueOf) {
    std::string filled;
    std::size_t done = 0;
    for (std::size_t open; (open = text.find('{', done)) != std::string::npos;) {
        const std::size_t close = text.find('}', open);
        if (close == std::string::npos)
            break;
        filled += text.substr(done, open - done) + valueOf(text.substr(open + 1, close - open - 1));
        done = close + 1;
    }
    return filled + text.substr(done);
}

SkillPlaceholder SkillPlaceholder::Find(const std::string& key) {
    for (const auto& [prefix, kind] : {std::pair("pa", Kind::Param), std::pair("tu", Kind::TurnCount)})
        for (int effect = 1; effect <= 5; effect++)
            if (key.find(prefix + std::to_string(effect)) != std::string::npos)
                return {kind, effect};
    return {};
}

std::int32_t SkillPlaceholder::ParamOf(const ability_master& ability) const {
    return NumberedColumn(std::array{&ability.effect1_param, &ability.effect2_param, &ability.effect3_param,
                                     &ability.effect4_param, &ability.effect5_param},
                          effect, 0);
}

std::int32_t SkillPlaceholder::TurnCountOf(const ability_master& ability) const {
    return NumberedColumn(std::array{&ability.effect1_turn_count, &ability.effect2_turn_count,
                                     &ability.effect3_turn_count, &ability.effect4_turn_count,
                                     &ability.effect5_turn_count},
                          effect, 0);
}
