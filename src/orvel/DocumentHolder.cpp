/*
 * Packs a document of actions into one block of bytes and restores it. ToBinary writes a header
 * with three counts, then flat tables of actions, keys and labels; an action finds its keys and
 * labels by start and count. A key is a row of floats: what doesn't fit a float goes into a
 * ReferenceHolder, and the row keeps the index. FromBinary therefore needs the very tables that
 * ToBinary filled, and has to read the parts in the order in which they were written.
 * DocumentHolder keeps both together and unpacks when first asked.
 */
#include "orvel/DocumentHolder.hpp"

#include "engine/text/Utf8.hpp"

#include <algorithm>
#include <bit>
#include <cstring>
#include <span>

namespace Orvel {

namespace {

static_assert(std::endian::native == std::endian::little, "blocks are read as they lie in memory");

struct HeaderBinary {
    std::int32_t actionCount = 0, keyCount = 0, labelCount = 0;
};

/// UTF-16 units; those after the end are 0.
template <std::size_t LENGTH>
struct NameBinary {
    std::array<char16_t, LENGTH> units{};

    NameBinary() = default;
    // The copy has no bound of its own, so the name has to be cut to LENGTH units first, or it
    // would run past the array.
    explicit NameBinary(const std::string& name) {
        std::ranges::copy(ToUtf16(CutToUtf16Units(name, LENGTH)), units.begin());
    }
    // A name that fills the array has no 0 behind it; find then gives the end, and the whole array
    // is the name.
    std::string ToString() const { return FromUtf16({units.begin(), std::ranges::find(units, u'\0')}); }
};

// Copied byte for byte, so the layout is the format. The padding is spelled out to give the three
// bytes behind loop a value: 32 bytes of numbers and two names of 128 make the 288 checked below.
struct ActionBinary {
    std::int32_t id = 0;
    std::uint8_t loop = 0;
    std::array<std::uint8_t, 3> padding{};
    std::int32_t frameCount = 0;
    std::int32_t keyStartIndex = 0, keyCount = 0, labelStartIndex = 0, labelCount = 0;
    std::int32_t overrideMethod = 0;
    NameBinary<64> name, importActionName;
};
static_assert(sizeof(ActionBinary) == 288);

struct TimelineLabelBinary {
    std::int32_t start = 0, end = 0, method = 0;
    NameBinary<32> name;
};
static_assert(sizeof(TimelineLabelBinary) == 76);

/// Whole numbers are stored as floats too, so they are exact up to 2^24.
struct TimelineKeyBinary {
    // Of the 51 words 11 hold the key's own attributes, which leaves 40 for the payload. A record
    // with more fields makes words.at throw in Store.
    static constexpr std::size_t ATTRIBUTES = 11;
    std::array<float, 51> words{};
};
static_assert(sizeof(TimelineKeyBinary) == 204);

std::int32_t ToInt(float word) {
    // The test is written as a negation so that NaN, which fails both comparisons, throws too. The
    // upper limit is excluded because 2^31 is the first value beyond int32, and converting such a
    // float would be undefined.
    constexpr float LIMIT = 2147483648.0f;
    if (!(word >= -LIMIT && word < LIMIT))
        throw std::runtime_error("the document holds what is no whole number");
    return std::int32_t(word);
}

// Gives the place of the new entry. Equal values aren't merged: the same string stored twice takes
// two entries.
template <class T>
std::int32_t Append(std::vector<T>& table, T value) {
    table.push_back(std::move(value));
    return std::int32_t(table.size()) - 1;
}

/// Nothing when the table has no such entry.
template <class T>
const T* At(const std::vector<T>& table, float word) {
    // The -1 that ValueWriter stores for an empty name ends here as null, as does an index past
    // the end. The pointer is good only while the table doesn't grow.
    const std::int32_t index = ToInt(word);
    return index >= 0 && std::size_t(index) < table.size() ? &table[std::size_t(index)] : nullptr;
}

template <class T>
T ValueAt(const std::vector<T>& table, float word) {
    const T* const found = At(table, word);
    return found ? *found : T{};
}

/// Each value becomes a number: itself, or its place in one of the tables.
struct ValueWriter {
    ReferenceHolder& tables;

    float operator()(bool value) const { return value ? 1 : 0; }
    float operator()(std::int32_t value) const { return float(value); }
    float operator()(float value) const { return value; }
    float operator()(const std::string& value) const {
        // An empty string takes no entry: -1 is read back by ValueAt as an empty string.
        return value.empty() ? -1 : float(Append(tables.strings, value));
    }
    template <class Enum>
    float operator()(Named<Enum> value) const {
        // Enums of a payload are stored by name, unlike those among a key's attributes, which
        // Store writes as numbers.
        return (*this)(std::string(EnumNames<Enum>::NameOf(value)));
    }
    float operator()(const NodeName& value) const { return (*this)(value.name); }
    float operator()(Vector2 value) const { return float(Append(tables.vectors, Vector3(value))); }
    float operator()(Vector3 value) const { return float(Append(tables.vectors, value)); }
    float operator()(Color value) const { return float(Append(tables.colors, value)); }
    float operator()(const AnimationCurve& value) const { return float(Append(tables.curves, value)); }
    float operator()(const Gradient& value) const { return float(Append(tables.gradients, value)); }
    float operator()(const ResourceName& value) const {
        return value.name.empty() ? -1 : float(Append(tables.resources, {value.name, {}}));
    }
    template <class T>
    float operator()(const Asset<T>& value) const {
        return value ? float(Append(tables.resources, {value.Name(), value.template As<DataAsset>()})) : -1;
    }
};

/// What the tables lack gets the value of an empty entry.
struct ValueReader {
    const ReferenceHolder& tables;

    void operator()(float word, bool& value) const { value = ToInt(word) == 1; }
    void operator()(float word, std::int32_t& value) const { value = ToInt(word); }
    void operator()(float word, float& value) const { value = word; }
    void operator()(float word, std::string& value) const { value = ValueAt(tables.strings, word); }
    template <class Enum>
    void operator()(float word, Named<Enum>& value) const {
        // With an empty name the value stays as MakePayload made it.
        if (const std::string name = ValueAt(tables.strings, word); !name.empty())
            value = {EnumNames<Enum>::Parse(name)};
    }
    void operator()(float word, NodeName& value) const { value.name = ValueAt(tables.strings, word); }
    void operator()(float word, Vector2& value) const { value = ValueAt(tables.vectors, word).Flat(); }
    void operator()(float word, Vector3& value) const { value = ValueAt(tables.vectors, word); }
    void operator()(float word, Color& value) const { value = ValueAt(tables.colors, word); }
    void operator()(float word, AnimationCurve& value) const { value = ValueAt(tables.curves, word); }
    void operator()(float word, Gradient& value) const { value = ValueAt(tables.gradients, word); }
    void operator()(float word, ResourceName& value) const { value.name = ValueAt(tables.resources, word).name; }
    template <class T>
    void operator()(float word, Asset<T>& value) const {
        // The cast checks the type of the loaded asset: one that is missing or of another type
        // leaves an empty Asset.
        const auto* const resource = At(tables.resources, word);
        if (resource && dynamic_cast<const T*>(resource->reference.Get().get()))
            value = resource->reference.template As<T>();
        else
            value = {};
    }
};

TimelineKeyBinary Store(const TimelineKey& key, ReferenceHolder& references) {
    TimelineKeyBinary binary;
    binary.words = {float(key.slot),       float(key.frameRange.start),         float(key.frameRange.end),
                    float(key.Type()),     float(key.evaluationMethod.value),   float(key.evaluatorId),
                    float(key.onceOnly),   float(key.terminationTrigger.value), float(key.operatableSide.value),
                    float(key.overrideId), float(key.customConditionFlag)};
    // The kind is then -1 in word 3, and the payload's words stay 0.
    if (!key.payload)
        return binary;
    std::size_t next = TimelineKeyBinary::ATTRIBUTES;
    // Fields are stored in the order of VisitFields, which Restore has to follow. A Wind with
    // degree 90 whose curve is the first in the tables gives 90 in word 11 and 0 in word 12.
    const auto store = [&]<class T>(const T& record) {
        T::VisitFields(
            record, [&](const char*, const auto& value) { binary.words.at(next++) = ValueWriter{references}(value); });
    };
    std::visit(store, *key.payload);
    return binary;
}

TimelineKey Restore(const TimelineKeyBinary& binary, const ReferenceHolder& references) {
    const auto word = [&](std::size_t index) { return ToInt(binary.words[index]); };
    TimelineKey key;
    key.slot = word(0);
    key.frameRange = {word(1), word(2)};
    key.evaluationMethod = {TimelineKey::EvaluationMethod(word(4))};
    key.evaluatorId = word(5);
    key.onceOnly = word(6) == 1;
    key.terminationTrigger = {TimelineKey::TerminationTrigger(word(7))};
    key.operatableSide = {TimelineKey::OperatableSide(word(8))};
    key.overrideId = word(9);
    key.customConditionFlag = word(10);
    // The kind decides how many of the following words are read and as what, so the record has to
    // exist before they are. For an unknown kind the key keeps its attributes and has no payload.
    const std::shared_ptr<KeyPayload> payload = MakePayload(word(3));
    if (!payload)
        return key;
    std::size_t next = TimelineKeyBinary::ATTRIBUTES;
    const auto restore = [&]<class T>(T& record) {
        T::VisitFields(record,
                       [&](const char*, auto& value) { ValueReader{references}(binary.words.at(next++), value); });
    };
    std::visit(restore, *payload);
    key.payload = payload;
    return key;
}

/// Reads the records one after the other.
class BlockReader {
public:
    explicit BlockReader(std::string_view block) : rest(block) {}

    template <class T>
    std::vector<T> Read(std::int32_t count) {
        // Dividing what is left, rather than multiplying the count, can't overflow, and the test
        // comes before the vector is allocated: with 100 bytes left, one label of 76 bytes can be
        // read, but not two.
        if (count < 0 || std::size_t(count) > rest.size() / sizeof(T))
            throw std::runtime_error("the document is cut off");
        const auto size = std::size_t(count);
        std::vector<T> records(size);
        // For no records both pointers may be null, which memcpy doesn't allow.
        if (count > 0)
            std::memcpy(static_cast<void*>(records.data()), rest.data(), records.size() * sizeof(T));
        rest.remove_prefix(records.size() * sizeof(T));
        return records;
    }

private:
    std::string_view rest;
};

template <class T>
void Write(std::string& block, const std::vector<T>& records) {
    block.append(reinterpret_cast<const char*>(records.data()), records.size() * sizeof(T));
}

/// The records of one action.
template <class T>
std::span<const T> Slice(const std::vector<T>& records, std::int32_t start, std::int32_t count) {
    // Both are known to be 0 or more before they are widened, and the sum is made as size_t, where
    // two int32 values can't overflow.
    if (start < 0 || count < 0 || std::size_t(start) + std::size_t(count) > records.size())
        throw std::runtime_error("an action of the document lies outside of it");
    return std::span(records).subspan(std::size_t(start), std::size_t(count));
}

}

std::string ToBinary(const DocumentRoot& document, ReferenceHolder& references) {
    std::vector<ActionBinary> actions;
    std::vector<TimelineKeyBinary> keys;
    std::vector<TimelineLabelBinary> labels;
    for (const Action& action : document.actions) {
        ActionBinary binary{.id = action.id,
                            .loop = action.loop,
                            .frameCount = action.frameCount,
                            .keyStartIndex = std::int32_t(keys.size()),
                            .labelStartIndex = std::int32_t(labels.size()),
                            .labelCount = std::int32_t(action.labels.size()),
                            .overrideMethod = std::int32_t(action.overrideMethod.value),
                            .name = NameBinary<64>(action.name),
                            .importActionName = NameBinary<64>(action.importActionName)};
        // Skipped keys must not count, so keyCount is taken from the table afterwards: three keys,
        // one of them forDevelop, starting at 10 give a count of 2, and the next action starts at
        // 12.
        for (const TimelineKey& key : action.keys)
            if (!key.forDevelop)
                keys.push_back(Store(key, references));
        binary.keyCount = std::int32_t(keys.size()) - binary.keyStartIndex;
        for (const TimelineLabel& label : action.labels)
            labels.push_back({label.frameRange.start, label.frameRange.end, std::int32_t(label.method.value),
                              NameBinary<32>(label.name)});
        actions.push_back(binary);
    }
    std::string block;
    Write(block, std::vector{HeaderBinary{std::int32_t(actions.size()), std::int32_t(keys.size()),
                                          std::int32_t(labels.size())}});
    Write(block, actions);
    Write(block, keys);
    Write(block, labels);
    return block;
}

DocumentRoot FromBinary(std::string_view block, const ReferenceHolder& references) {
    BlockReader reader(block);
    const HeaderBinary header = reader.Read<HeaderBinary>(1).front();
    const auto actions = reader.Read<ActionBinary>(header.actionCount);
    const auto keys = reader.Read<TimelineKeyBinary>(header.keyCount);
    const auto labels = reader.Read<TimelineLabelBinary>(header.labelCount);
    DocumentRoot document;
    for (const ActionBinary& binary : actions) {
        Action action{.id = binary.id,
                      .name = binary.name.ToString(),
                      .loop = binary.loop != 0,
                      .frameCount = binary.frameCount,
                      .importActionName = binary.importActionName.ToString(),
                      .overrideMethod = {Action::OverrideMethod(binary.overrideMethod)}};
        for (const TimelineKeyBinary& key : Slice(keys, binary.keyStartIndex, binary.keyCount))
            action.keys.push_back(Restore(key, references));
        for (const TimelineLabelBinary& label : Slice(labels, binary.labelStartIndex, binary.labelCount))
            action.labels.push_back(
                {label.name.ToString(), {label.start, label.end}, {TimelineLabel::Method(label.method)}});
        document.actions.push_back(std::move(action));
    }
    return document;
}

void DocumentHolder::FromJson(const Json& written) {
    DocumentRoot document;
    JsonReader().Read(written, document);
    orvelBinary = ToBinary(document, referenceHolder);
}

std::shared_ptr<const DocumentRoot> DocumentHolder::Unpack() const {
    // Held while unpacking, so that others wait for the one result instead of making their own. If
    // FromBinary throws, unpacked stays null and the next call tries again.
    const std::lock_guard lock(mutex);
    if (!unpacked)
        unpacked = std::make_shared<DocumentRoot>(FromBinary(orvelBinary, referenceHolder));
    return unpacked;
}

}
