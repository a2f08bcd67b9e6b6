/*
 * Tests documents of actions and their timeline keys in three forms: JSON text, the packed binary
 * block, and the loaded asset that is unpacked. Most comparisons go through Describe, which turns
 * keys into JSON text, so that a difference is readable. Other tests damage a block, merge one
 * document into another, and read JSON with faults in it to see how much is lost.
 */
#include "orvel/DocumentHolder.hpp"
#include "support/client/BattleRun.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/ExpectAllFieldsListed.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <random>

using namespace Orvel;

namespace {

/// All that the keys of a document say.
Json Describe(const DocumentRoot& document) {
    // Names and other fields of the actions themselves are left out, so a test that cares about
    // them has to compare them separately.
    JsonArray described;
    for (const Action& action : document.actions)
        for (const TimelineKey& key : action.keys) {
            JsonObject fields = JsonWriter().WriteFields(key);
            // A key without a payload has no "does" entry, which tells it apart from one whose
            // payload has default values.
            if (key.payload)
                std::visit([&](const auto& record) { fields.Add("does", JsonWriter().Write(record)); }, *key.payload);
            described.emplace_back(std::move(fields));
        }
    return described;
}

/// The number of each value in a packed key is its place in FIELDS.
template <std::size_t... KIND>
void ExpectAllPayloadsListed(std::index_sequence<KIND...>) {
    // Takes the type wrapped in type_identity, so T is deduced without a payload being
    // constructed.
    const auto expect = []<class T>(std::type_identity<T>) {
        static constexpr auto NAMES = NamesOfFields<T>();
        ExpectListed(typeid(T), CountMembers<T, NAMES.size()>(), NAMES);
    };
    (expect(std::type_identity<std::variant_alternative_t<KIND, KeyPayload>>()), ...);
}

DocumentRoot EveryKind() {
    DocumentRoot document{.actions = {{.id = 7, .name = "All ö"}}};
    // Makes one key for each alternative of KeyPayload. Slot and frame range are derived from the
    // kind, so swapped keys or swapped fields show: kind 3 has slot 3 and range 3 to 6.
    for (std::int32_t kind = 0; kind < std::int32_t(std::variant_size_v<KeyPayload>); kind++) {
        TimelineKey key;
        key.slot = kind;
        key.frameRange = {kind, 2 * kind};
        // Bit 24 is set, which would be lost if the flag were packed into fewer than 25 bits.
        key.customConditionFlag = 1 << 24;
        key.payload = MakePayload(kind);
        document.actions[0].keys.push_back(key);
    }
    return document;
}

TEST(DocumentTest, WhatIsPackedComesBack) {
    ExpectAllPayloadsListed(std::make_index_sequence<std::variant_size_v<KeyPayload>>());
    TestEngine engine(BattleTypes(), Content(CONTENT_FOLDER));
    const auto common = Asset<DocumentHolder>::Load("action/common");
    DocumentRoot written;
    // Reads the same document straight from its JSON, as the yardstick for what the asset has
    // unpacked.
    JsonReader().Read(Json::Parse(Content(CONTENT_FOLDER).Read("data/action/common.json")), written);
    EXPECT_EQ(Describe(*common->Unpack()).ToString(), Describe(written).ToString());

    const DocumentRoot all = EveryKind();
    ReferenceHolder references;
    const std::string block = ToBinary(all, references);
    // That is 3768 bytes. A field added to a packed record changes the sum, and this line with it.
    EXPECT_EQ(block.size(), 12 + 288 + 17 * 204U);
    // Bytes after the end of the block don't disturb the reading. The holder that was filled while
    // packing is passed in again.
    const DocumentRoot unpacked = FromBinary(block + "more", references);
    EXPECT_EQ(Describe(unpacked).ToString(), Describe(all).ToString());
    // The name isn't part of Describe. Its last letter takes two bytes in UTF-8, so a length
    // counted in characters would cut it.
    EXPECT_EQ(unpacked.actions[0].name, "All ö");
}

TEST(DocumentTest, ADamagedBlockIsRefusedOrReadButNeverTrusted) {
    ReferenceHolder references;
    const std::string block = ToBinary(EveryKind(), references);
    // Takes prefixes in steps of seven bytes; for 3768 bytes the last has 3766, so even two
    // missing bytes must be noticed.
    for (std::size_t size = 0; size < block.size(); size += 7)
        EXPECT_THROW(FromBinary(block.substr(0, size), references), std::runtime_error) << size;
    // A fixed seed repeats the same damage in each run, so a failure can be reproduced.
    std::minstd_rand random(1);
    int refused = 0;
    for (int round = 0; round < 3000; round++) {
        std::string damaged = block;
        // Odd rounds change one of the first 44 bytes, even rounds a byte anywhere in the block.
        // Without that split the beginning would be hit in about one round of a hundred.
        damaged[random() % (round % 2 ? 44 : damaged.size())] = char(random());
        try {
            (void)FromBinary(damaged, references);
        } catch (const std::runtime_error&) {
            refused++;
        }
    }
    // Another kind of exception would have ended the test already; this makes sure that the
    // refusals are no rarity. Reading a changed byte as a different value is allowed.
    EXPECT_GT(refused, 300);
}

TEST(DocumentTest, ALaterDocumentReplacesActionsOrWhatTheirKeysDo) {
    const auto read = [](const char* text) { return FromJsonText<DocumentRoot>(text); };
    DocumentRoot document = read(R"({"actions": [
        {"id": 1, "name": "a", "keys": [
            {"overrideId": 5, "State": {"stateName": "x"}}, {"overrideId": 5, "Script": {}}, {"State": {}}]},
        {"id": 2, "name": "b"}]})");
    // The first action is merged by key: of the two keys with overrideId 5, the State takes the
    // new name, while the Script stays a Script. Action 2 names no method and is replaced where it
    // stands, and 7 is unknown and comes as a third.
    document.OverrideActions(read(R"({"actions": [
        {"id": 1, "overrideMethod": "Key", "keys": [{"frameRange": [3, 9], "overrideId": 5, "State": {"stateName": "y"}}]},
        {"id": 7, "name": "new"}, {"id": 2, "name": "c"}]})"));
    ASSERT_EQ(document.actions.size(), 3U);
    const std::vector<TimelineKey>& keys = document.actions[0].keys;
    EXPECT_EQ(keys[0].As<State>()->stateName, "y");
    EXPECT_EQ(keys[0].frameRange.start, 0) << "it stays where it was";
    EXPECT_EQ(keys[1].Type(), KeyType::Script);
    // The key without an overrideId is left alone, although it is a State too.
    EXPECT_EQ(keys[2].As<State>()->stateName, "");
    EXPECT_EQ(document.actions[1].name, "c");
}

TEST(DocumentTest, WhatCantBeReadCostsOnlyItself) {
    Content content;
    // Holds six faults: a loop that is no boolean, which costs the action "turn", four bad keys
    // and one bad label in "strike". What remains is one action with one key and one label.
    content.Add("data/probe.json", R"({"class": "DocumentHolder", "actions": [
        {"name": "turn", "loop": "yes"},
        {"name": "strike",
         "keys": [{"Stat": {}}, {"Invalid": {}}, {"State": {"stateName": 5}}, "State", {"State": {"stateName": "x"}}],
         "labels": [{"name": "hold", "method": "Lop"}, {"name": "end", "method": "Stop"}]}]})");
    TestEngine engine(BattleTypes(), std::move(content));
    const auto document = Asset<DocumentHolder>::Load("probe")->Unpack();
    ASSERT_EQ(document->actions.size(), 1U);
    const Action& action = document->actions[0];
    ASSERT_EQ(action.keys.size(), 1U);
    EXPECT_EQ(action.keys[0].As<State>()->stateName, "x");
    ASSERT_EQ(action.labels.size(), 1U);
    EXPECT_EQ(action.labels[0].name, "end");
    // One line for each of the six faults, in the order of the text for the two that are compared
    // below.
    ASSERT_EQ(engine.Log().size(), 6U);
    EXPECT_EQ(engine.Log()[0], R"(data/probe.json: "turn": std::runtime_error: Invalid JSON type for loop)");
    EXPECT_EQ(engine.Log()[1], R"(data/probe.json: {"Stat":{}}: std::runtime_error: it has no kind)");
}

}
