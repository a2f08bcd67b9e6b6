/*
 * Turns animation curves and colour gradients into text and back. Write makes one JSON record of a
 * key and ends it with the separator that ReadAll later splits at, so both serializers share the
 * same framing. A curve is one such list, while a gradient is split into a colour list and an
 * alpha list, which are merged again by time on reading.
 */
#include "orvel/CurveText.hpp"

#include "engine/records/Records.hpp"

#include <algorithm>
#include <set>

namespace {

struct Keyframe {
    float it = 0, ot = 0, t = 0, v = 0;
    FIELDS(it, ot, t, v)
};
struct ColorKey {
    Color c;
    float t = 0;
    FIELDS(c, t)
};
struct AlphaKey {
    float a = 1, t = 0;
    FIELDS(a, t)
};

constexpr char END = '|', COLORS_END = '=';

template <class T>
std::string Write(const T& record) {
    return JsonWriter().Write(record).ToString() + END;
}

template <class T>
std::vector<T> ReadAll(std::string_view text) {
    std::vector<T> records;
    for (std::size_t end = text.find(END); end != text.npos; end = text.find(END)) {
        records.push_back(FromJsonText<T>(text.substr(0, end)));
        text.remove_prefix(end + 1);
    }
    return records;
}

}

std::string CurveSerializer::Serialize(const AnimationCurve& curve) {
    std::string text;
    AnimationCurve::VisitFields(curve, [&](const char*, const std::vector<CurveKey>& keys) {
        for (const CurveKey& key : keys)
            text += Write(Keyframe{key.inTangent, key.outTangent, key.time, key.value});
    });
    return text;
}

AnimationCurve CurveSerializer::Deserialize(const std::string& text) {
    std::vector<CurveKey> keys;
    for (const Keyframe& key : ReadAll<Keyframe>(text))
        keys.push_back({key.t, key.v, key.it, key.ot});
    return AnimationCurve(std::move(keys));
}

std::string GradientSerializer::Serialize(const Gradient& gradient) {
    std::string colors, alphas;
    for (const GradientKey& key : gradient.keys) {
        colors += Write(ColorKey{key.color, key.time});
        alphas += Write(AlphaKey{key.color.a, key.time});
    }
    return colors + COLORS_END + alphas;
}

/// A key for each time that one of the two lists names.
Gradient GradientSerializer::Deserialize(const std::string& text) {
    // Without a "=" find gives npos, which becomes the text's length: the whole text is read as
    // colours and the alpha part is empty. The second min below keeps substr from starting past
    // the end, which would throw.
    const std::size_t middle = std::min(text.find(COLORS_END), text.size());
    Gradient colors, alphas;
    std::set<float> times;
    for (const ColorKey& key : ReadAll<ColorKey>(std::string_view(text).substr(0, middle))) {
        colors.keys.push_back({key.t, key.c});
        times.insert(key.t);
    }
    for (const AlphaKey& key : ReadAll<AlphaKey>(std::string_view(text).substr(std::min(middle + 1, text.size())))) {
        // White carries the alpha, so that Gradient::Evaluate can work it out.
        alphas.keys.push_back({key.t, {1, 1, 1, key.a}});
        times.insert(key.t);
    }
    for (Gradient* const part : {&colors, &alphas})
        std::ranges::stable_sort(part->keys, {}, &GradientKey::time);
    Gradient gradient;
    // The set yields the times ascending and once each. Colours at 0 and 1 with alphas at 0 and
    // 0.5 give keys at 0, 0.5 and 1, where the one at 0.5 takes its colour from Evaluate.
    for (const float time : times) {
        GradientKey& key = gradient.keys.emplace_back(time, colors.Evaluate(time));
        key.color.a = alphas.Evaluate(time).a;
    }
    return gradient;
}
