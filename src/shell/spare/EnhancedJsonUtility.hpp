#pragma once

#include "engine/records/Records.hpp"

/// Records as JSON texts. A list is wrapped in an object, under the key "elems".
struct EnhancedJsonUtility {
    template <class T>
    static std::string ToJson(const T& record) {
        return JsonWriter().Write(record).ToString();
    }
    template <class T>
    static std::string ToJson(const std::vector<T>& list) {
        JsonObject wrapper;
        wrapper.Add("elems", JsonWriter().Write(list));
        return Json(std::move(wrapper)).ToString();
    }
    template <class T>
    static void FromJson(const std::string& text, T& value) {
        const Json json = Json::Parse(text);
        const auto* wrapper = json.As<JsonObject>();
        const Json* const elements = text.starts_with("{\"elems\":") ? wrapper->Find("elems") : nullptr;
        JsonReader().Read(elements ? *elements : json, value);
    }
};
