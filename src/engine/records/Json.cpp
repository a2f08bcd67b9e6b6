#include "engine/records/Json.hpp"

#include "engine/text/Utf8.hpp"

#include <simdjson.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdio>

namespace {

std::string UnicodeEscape(unsigned unit) {
    std::array<char, 8> escape{};
    std::snprintf(escape.data(), escape.size(), "\\u%04X", unit);
    return escape.data();
}

/// Controls, and separators that some readers take for line ends.
bool IsUnseen(char32_t character) {
    return character < 0x20 || (character >= 0x80 && character < 0xA0) || (character >= 0x2000 && character < 0x2100);
}

std::string Escape(const Utf8Character& character, std::string_view bytes) {
    switch (character.codePoint) {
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
        if (IsUnseen(character.codePoint))
            return UnicodeEscape(character.codePoint);
        return character.isValid ? std::string(bytes) : ReplaceInvalidUtf8(bytes); // no reader takes invalid text
    }
}

constexpr int NO_INDENT = -1;
constexpr std::size_t DEEPEST = 200; // lists and objects in each other. Texts from outside must not exhaust the stack

/// The shortest digits that read back as the same number. JSON has no infinities.
std::string NumberText(double number) {
    if (!std::isfinite(number))
        return "null";
    std::array<char, 32> digits{};
    const auto written = std::to_chars(digits.data(), digits.data() + digits.size(), number);
    std::string text(digits.data(), written.ptr);
    return text.find_first_of(".e") == text.npos ? text + ".0" : text;
}

void BreakLine(std::string& text, int indent) {
    if (indent != NO_INDENT)
        text += '\n' + std::string(static_cast<std::size_t>(indent) * 4, ' ');
}

/// The elements between the brackets, each written by the callback with the indent that it is given.
template <class WriteElement>
void WriteList(std::string& text, int indent, char open, char close, std::size_t size, WriteElement&& writeElement) {
    const int inner = indent == NO_INDENT ? NO_INDENT : indent + 1;
    text += open;
    for (std::size_t i = 0; i < size; i++) {
        text += i > 0 ? "," : "";
        BreakLine(text, inner);
        writeElement(i, inner);
    }
    if (size > 0)
        BreakLine(text, indent);
    text += close;
}

Json FromParsed(simdjson::dom::element element) {
    switch (element.type()) {
    case simdjson::dom::element_type::ARRAY: {
        JsonArray array;
        for (const simdjson::dom::element child : simdjson::dom::array(element))
            array.push_back(FromParsed(child));
        return array;
    }
    case simdjson::dom::element_type::OBJECT: {
        JsonObject object;
        for (const auto& [name, value] : simdjson::dom::object(element))
            object.Add(std::string(name), FromParsed(value));
        return object;
    }
    case simdjson::dom::element_type::INT64:
        return std::int64_t(element);
    case simdjson::dom::element_type::UINT64:
        return static_cast<std::int64_t>(std::uint64_t(element));
    case simdjson::dom::element_type::DOUBLE:
        return double(element);
    case simdjson::dom::element_type::STRING:
        return std::string(std::string_view(element));
    case simdjson::dom::element_type::BOOL:
        return bool(element);
    default:
        return {};
    }
}

/// Throws where the text stops being JSON, or nests too deep.
void Check(simdjson::ondemand::value value, std::size_t depth = 1) {
    using Type = simdjson::ondemand::json_type;
    const Type type = value.type();
    if (depth > DEEPEST)
        throw simdjson::simdjson_error(simdjson::DEPTH_ERROR);
    if (type == Type::array)
        for (const simdjson::ondemand::value element : value.get_array())
            Check(element, depth + 1);
    else if (type == Type::object)
        for (auto field : value.get_object())
            Check(field.value(), depth + 1);
    else if (type == Type::string)
        value.get_string().value();
    else if (type == Type::number)
        value.get_double().value();
    else if (type == Type::boolean)
        value.get_bool().value();
}

/// The parser doesn't know where it fails, so a slower one looks for the place. Empty when that finds none.
std::string PlaceOfMistake(const simdjson::padded_string& text) {
    simdjson::ondemand::parser parser;
    simdjson::ondemand::document document;
    const char* place = nullptr;
    if (parser.iterate(text).get(document))
        return "";
    try {
        Check(document.get_value());
    } catch (const simdjson::simdjson_error&) {
        if (document.current_location().get(place))
            return "";
    }
    return place ? " (line " + std::to_string(1 + std::count<const char*>(text.data(), place, '\n')) + ")" : "";
}

}

JsonObject::JsonObject() = default;
JsonObject::JsonObject(const JsonObject& other) = default;
JsonObject::JsonObject(JsonObject&& other) noexcept = default;
JsonObject& JsonObject::operator=(const JsonObject& other) = default;
JsonObject& JsonObject::operator=(JsonObject&& other) noexcept = default;
JsonObject::~JsonObject() = default;

bool operator==(const JsonObject& left, const JsonObject& right) = default;

Json::Json() = default;
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json& Json::operator=(const Json& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::~Json() = default;

bool operator==(const Json& left, const Json& right) = default;

void JsonObject::Add(std::string name, Json value) {
    names.push_back(std::move(name));
    values.push_back(std::move(value));
}

const Json* JsonObject::Find(std::string_view name) const {
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? nullptr : &values[static_cast<std::size_t>(found - names.begin())];
}

Json* JsonObject::Find(std::string_view name) {
    return const_cast<Json*>(std::as_const(*this).Find(name));
}

Json Json::Parse(std::string_view text) {
    const simdjson::padded_string padded(text);
    simdjson::dom::parser parser; // one for each call, so that threads don't meet
    try {
        if (const simdjson::error_code error = parser.allocate(text.size(), DEEPEST))
            throw simdjson::simdjson_error(error);
        return FromParsed(parser.parse(padded));
    } catch (const simdjson::simdjson_error& error) {
        throw std::runtime_error(error.what() + PlaceOfMistake(padded));
    }
}

std::string Json::ToString() const {
    std::string text;
    WriteTo(text, NO_INDENT);
    return text;
}

std::string Json::ToPrettyString() const {
    std::string text;
    WriteTo(text, 0);
    return text;
}

void Json::WriteTo(std::string& text, int indent) const {
    if (const auto* flag = As<bool>()) {
        text += *flag ? "true" : "false";
    } else if (const auto* whole = As<std::int64_t>()) {
        text += std::to_string(*whole);
    } else if (const auto* number = As<double>()) {
        text += NumberText(*number);
    } else if (const auto* string = As<std::string>()) {
        text += '"' + EscapeJson(*string) + '"';
    } else if (const auto* array = As<JsonArray>()) {
        WriteList(text, indent, '[', ']', array->size(),
                  [&](std::size_t i, int inner) { (*array)[i].WriteTo(text, inner); });
    } else if (const auto* object = As<JsonObject>()) {
        WriteList(text, indent, '{', '}', object->Names().size(), [&](std::size_t i, int inner) {
            text += '"' + EscapeJson(object->Names()[i]) + (inner == NO_INDENT ? "\":" : "\": ");
            object->Values()[i].WriteTo(text, inner);
        });
    } else {
        text += "null";
    }
}

std::string EscapeJson(std::string_view text) {
    std::string escaped;
    while (!text.empty()) {
        const Utf8Character character = FirstCharacter(text);
        escaped += Escape(character, text.substr(0, character.length));
        text.remove_prefix(character.length);
    }
    return escaped;
}
