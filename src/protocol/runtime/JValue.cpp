#include "protocol/runtime/JValue.hpp"

#include <algorithm>
#include <array>
#include <cstdio>

namespace Quillet::Runtime {

namespace {

std::string UnicodeEscape(unsigned unit) {
    std::array<char, 8> escape{};
    std::snprintf(escape.data(), escape.size(), "\\u%04X", unit);
    return escape.data();
}

std::string EscapeAscii(char character) {
    switch (character) {
    case '"':
        return "\\\"";
    case '\\':
        return "\\\\";
    case '\b':
        return "\\b";
    case '\t':
        return "\\t";
    case '\n':
        return "\\n";
    case '\f':
        return "\\f";
    case '\r':
        return "\\r";
    default:
        return static_cast<unsigned char>(character) < 0x20 ? UnicodeEscape(static_cast<unsigned char>(character))
                                                            : std::string(1, character);
    }
}

unsigned BitsOf(char continuation) {
    return static_cast<unsigned char>(continuation) & 0x3F;
}

/// U+0080 to U+009F are controls, and U+2000 to U+20FF hold separators that some readers take for line ends.
std::size_t EscapeControl(std::string_view text, std::string& escaped) {
    if (text.size() >= 2 && text[0] == '\xC2' && BitsOf(text[1]) < 0x20) {
        escaped += UnicodeEscape(0x80 + BitsOf(text[1]));
        return 2;
    }
    if (text.size() >= 3 && text[0] == '\xE2' && BitsOf(text[1]) < 0x04) {
        escaped += UnicodeEscape(0x2000 + (BitsOf(text[1]) << 6) + BitsOf(text[2]));
        return 3;
    }
    return 0;
}

}

void JObject::Add(std::string name, JValue value) {
    names.push_back(std::move(name));
    values.push_back(std::move(value));
}

const JValue* JObject::FindDirect(std::string_view name) const {
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? nullptr : &values[static_cast<std::size_t>(found - names.begin())];
}

std::string JValue::ToJsonString() const {
    std::string text;
    WriteTo(text);
    return text;
}

void JValue::WriteTo(std::string& text) const {
    if (const auto* flag = As<JBool>()) {
        text += *flag ? "true" : "false";
    } else if (const auto* number = As<JInt>()) {
        text += std::to_string(*number);
    } else if (const auto* string = As<JString>()) {
        text += '"' + Escape(*string) + '"';
    } else if (const auto* array = As<JArray>()) {
        text += '[';
        for (std::size_t i = 0; i < array->size(); i++) {
            text += i > 0 ? "," : "";
            (*array)[i].WriteTo(text);
        }
        text += ']';
    } else if (const auto* object = As<JObject>()) {
        text += '{';
        for (std::size_t i = 0; i < object->Names().size(); i++) {
            text += (i > 0 ? ",\"" : "\"") + object->Names()[i] + "\":";
            object->Values()[i].WriteTo(text);
        }
        text += '}';
    } else {
        text += "null";
    }
}

std::string Escape(std::string_view text) {
    std::string escaped;
    while (!text.empty()) {
        std::size_t length = EscapeControl(text, escaped);
        if (length == 0) {
            escaped += EscapeAscii(text[0]);
            length = 1;
        }
        text.remove_prefix(length);
    }
    return escaped;
}

}
