#include "content/Tales.hpp"

#include <gtest/gtest.h>

namespace {

TEST(Tales, AreReadAsTheyAreWritten) {
    const std::vector<AdvRow> rows = ReadTale("# A remark\n\n"
                                              "> name \"Larkfield Meadow\"\n"
                                              "> wait 1\n"
                                              "= later\n"
                                              "Aki (happy): Look: a door!\n"
                                              ": Knock.\n");
    ASSERT_EQ(rows.size(), 6U);
    EXPECT_EQ(rows[0].Get("Arg1"), "Larkfield Meadow");
    EXPECT_EQ(rows[1].Number("Arg6"), 1);
    EXPECT_EQ(rows[2].command, AdvRow::LABEL);
    EXPECT_EQ(rows[3].Get("Arg2"), "happy");
    EXPECT_EQ(rows[4].Get("Text"), "Look: a door!");
    EXPECT_EQ(rows[5].Get("Arg1"), "");
}

TEST(Tales, SayWhichLineMakesNoSense) {
    for (const char* const line : {"> dance aki", "Nobody says this", "> wait 1 2"})
        try {
            ReadTale("Aki: Yes.\n" + std::string(line));
            ADD_FAILURE() << line;
        } catch (const std::exception& error) {
            EXPECT_EQ(std::string(error.what()).find("line 2: "), 0U) << error.what();
        }
}

}
