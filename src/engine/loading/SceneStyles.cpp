#include "engine/loading/SceneStyles.hpp"

#include "engine/records/Records.hpp"

#include <optional>
#include <vector>

namespace {

constexpr std::string_view SHORT_KEYS = "short keys";

/// The value with each object in it changed.
template <class Change>
Json ChangeObjects(const Json& value, const Change& change) {
    if (const auto* object = value.As<JsonObject>())
        return change(*object);
    const auto* list = value.As<JsonArray>();
    if (!list)
        return value;
    JsonArray changed;
    for (const Json& element : *list)
        changed.push_back(ChangeObjects(element, change));
    return changed;
}

JsonObject ExpandKeys(const JsonObject& object) {
    JsonObject expanded;
    for (std::size_t i = 0; i < object.Names().size(); i++)
        MergeKey(expanded, object.Names()[i], ChangeObjects(object.Values()[i], ExpandKeys));
    return expanded;
}

/// What a word under a short key stands for; nothing for other keys, and for references to objects.
std::optional<JsonObject> MeaningOf(const std::string& name, const Json& value, const JsonObject& styles) {
    const auto* const word = value.As<std::string>();
    const auto* const shortKeys = FindIn<JsonObject>(styles, SHORT_KEYS);
    const auto* const meaning = shortKeys ? FindIn<JsonObject>(*shortKeys, name) : nullptr;
    if (!word || word->starts_with('@') || !meaning)
        return {};
    JsonObject whole;
    for (std::size_t i = 0; i < meaning->Names().size(); i++)
        whole.Add(meaning->Names()[i], meaning->Values()[i].IsNull() ? value : meaning->Values()[i]);
    return whole;
}

bool IsStretched(const JsonObject& object) {
    const auto* const anchor = FindIn<std::string>(object, "anchor");
    return anchor && *anchor == "stretch";
}

}

SceneStyles::SceneStyles(JsonObject written) : written(std::move(written)) {
    if (const Json* const named = this->written.Find("holders"))
        JsonReader().Read(*named, holders);
}

const JsonObject* SceneStyles::Find(const std::string& name) {
    const auto* const style = FindIn<JsonObject>(written, name);
    if (!style)
        return nullptr;
    const auto [known, isNew] = whole.try_emplace(name); // before it is read: a style can't take anything from itself
    if (isNew)
        known->second = WriteOut(*style);
    return &known->second;
}

JsonObject SceneStyles::WriteOut(const JsonObject& said) {
    return Apply(ExpandKeys(said));
}

const SceneStyles::Holder* SceneStyles::FindHolder(const std::string& name) const {
    const auto found = holders.find(name);
    return found == holders.end() ? nullptr : &found->second;
}

/// A known style leaves a mark.
JsonObject SceneStyles::Apply(const JsonObject& object) {
    JsonObject applied;
    std::vector<JsonObject> meanings;
    const JsonObject* style = nullptr;
    for (std::size_t i = 0; i < object.Names().size(); i++) {
        const std::string& name = object.Names()[i];
        const Json& value = object.Values()[i];
        const auto* const styleName = name == "style" ? value.As<std::string>() : nullptr;
        if (const JsonObject* const found = styleName ? Find(*styleName) : nullptr)
            style = found;
        else if (std::optional<JsonObject> meaning = MeaningOf(name, value, written))
            meanings.push_back(std::move(*meaning));
        else
            applied.Add(name, ChangeObjects(value, [this](const JsonObject& inner) { return Apply(inner); }));
    }
    if (style)
        applied.Add("style", true);
    for (const JsonObject& fields : meanings) // before what the style says
        AddMissing(applied, WriteOut(fields));
    if (style)
        AddMissing(applied, *style);
    return applied;
}

void MergeKey(JsonObject& target, const std::string& name, Json value) {
    const std::size_t dot = name.find('.');
    const std::string first = name.substr(0, dot);
    if (dot != name.npos && !target.Find(first))
        target.Add(first, JsonObject());
    Json* const present = target.Find(first);
    auto* const presentFields = present ? present->As<JsonObject>() : nullptr;
    const auto* fields = value.As<JsonObject>();
    if (presentFields && dot != name.npos)
        MergeKey(*presentFields, name.substr(dot + 1), std::move(value));
    else if (presentFields && fields)
        for (std::size_t i = 0; i < fields->Names().size(); i++)
            MergeKey(*presentFields, fields->Names()[i], fields->Values()[i]);
    else
        target.Add(name, std::move(value));
}

void AddMissing(JsonObject& object, const JsonObject& style) {
    const bool hasOtherSize = IsStretched(object) && !IsStretched(style); // than one beyond its parent's
    for (std::size_t i = 0; i < style.Names().size(); i++) {
        if (hasOtherSize && style.Names()[i] == "size")
            continue;
        Json* const present = object.Find(style.Names()[i]);
        const auto* fields = style.Values()[i].As<JsonObject>();
        if (!present)
            object.Add(style.Names()[i], style.Values()[i]);
        else if (auto* const presentFields = fields ? present->As<JsonObject>() : nullptr)
            AddMissing(*presentFields, *fields);
    }
}
