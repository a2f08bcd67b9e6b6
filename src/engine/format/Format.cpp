#include "engine/format/Format.hpp"

std::string Format(std::string_view pattern, const std::vector<FormatValue>& values) {
    std::string text(pattern);
    for (std::size_t i = 0; i < values.size(); i++) {
        const std::string placeholder = "{" + std::to_string(i) + "}";
        const std::string value = std::visit(
            [](const auto& given) -> std::string {
                if constexpr (requires { std::to_string(given); })
                    return std::to_string(given);
                else
                    return given;
            },
            values[i]);
        for (std::size_t at = text.find(placeholder); at != text.npos; at = text.find(placeholder, at + value.size()))
            text.replace(at, placeholder.size(), value);
    }
    return text;
}
