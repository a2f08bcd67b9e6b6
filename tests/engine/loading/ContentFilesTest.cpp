#include "engine/records/Json.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace {

void FindDoubledNames(const Json& json, std::vector<std::string>& found) {
    if (const auto* const array = json.As<JsonArray>())
        for (const Json& value : *array)
            FindDoubledNames(value, found);
    const auto* const object = json.As<JsonObject>();
    if (!object)
        return;
    const std::vector<std::string>& names = object->Names();
    for (auto name = names.begin(); name != names.end(); ++name)
        if (std::find(names.begin(), name, *name) != name)
            found.push_back(*name);
    for (const Json& value : object->Values())
        FindDoubledNames(value, found);
}

/// Only the first would count, and nobody would see why the other does nothing.
TEST(ContentFilesTest, NoObjectNamesAFieldTwice) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(CONTENT_FOLDER)) {
        if (entry.path().extension() != ".json")
            continue;
        std::ifstream file(entry.path());
        std::vector<std::string> doubled;
        FindDoubledNames(Json::Parse(std::string(std::istreambuf_iterator<char>(file), {})), doubled);
        EXPECT_EQ(doubled, std::vector<std::string>()) << entry.path();
    }
}

}
