#include "data/records/LocalSave.hpp"

#include "data/records/Phone.hpp"
#include "support/engine/FullDisk.hpp"

#include <gtest/gtest.h>

namespace {

using FileState = SaveBase::FileState;

TEST(LocalSave, NamesAndInvertsFiles) {
    EXPECT_EQ(LocalSave::GetHash("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(LocalSave::EncryptTextToMemory("\x01\x7F"), "\xFE\x80");
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    phone.Records().common.SetName("Ann");
    EXPECT_EQ(phone.Save(phone.Records().common), 1);
    EXPECT_NE(ReadText(FileOf(folder, "LocalSaveData+Common")).find(R"("name_": "Ann")"), std::string::npos);
}

TEST(LocalSave, AMissingFileAnswersWithinTheCall) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    phone.Records().common.SetName("Ann");
    bool hasAnswered = false;
    phone.Records().common.Load(Free([&] { hasAnswered = true; }));
    EXPECT_TRUE(hasAnswered);
    EXPECT_EQ(phone.Records().common.GetFileState(), FileState::Missing);
    EXPECT_EQ(phone.Records().common.Name(), "Ann");
}

TEST(LocalSave, AChangeMadeWhileASaveRunsIsNotLost) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    Saved::Common& common = phone.Records().common;
    common.SetName("first");
    common.Save({});
    common.SetName("second");
    phone.Settle();
    EXPECT_TRUE(common.IsDirty());
    EXPECT_NE(ReadText(FileOf(folder, "LocalSaveData+Common")).find("first"), std::string::npos);
    common.Save({});
    EXPECT_FALSE(common.IsDirty());
    EXPECT_EQ(phone.Load(common), FileState::Read) << "the load must wait for the save";
    EXPECT_EQ(common.Name(), "second");
}

TEST(LocalSave, OnAFullDiskTheOldRecordStaysAndTheNewOneWaits) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    Saved::Message& message = phone.Records().message;
    message.UpdateData(1, "old");
    phone.Save(message);
    message.UpdateData(1, std::string(100'000, 'x'));
    {
        const FullDisk disk(50'000);
        EXPECT_EQ(phone.Save(message), 1) << "whoever waits for the save must be told";
    }
    EXPECT_TRUE(message.IsDirty());
    const std::string file = FileOf(folder, "LocalSaveData+Message");
    EXPECT_NE(ReadText(file).find(R"("text": "old")"), std::string::npos);

    message.Save({});
    phone.Settle();
    EXPECT_FALSE(message.IsDirty());
    EXPECT_GT(ReadText(file).size(), 100'000u);
}

TEST(LocalSave, UsesThePreviousCopyOfADamagedFile) {
    for (const std::string damage : {"", "{\"name_\": \"An", "{\"name_\": 5}", "[]"}) {
        const TemporaryFolder folder;
        Phone phone(folder.Path());
        Saved::Common& common = phone.Records().common;
        for (const char* const name : {"first", "second"}) {
            common.SetName(name);
            phone.Save(common);
        }
        const std::string file = FileOf(folder, "LocalSaveData+Common");
        WriteText(file, damage);
        EXPECT_EQ(phone.Load(common), FileState::Read) << damage;
        EXPECT_EQ(common.Name(), "first") << damage;

        WriteText(file + ".old", damage);
        EXPECT_EQ(phone.Load(common), FileState::Damaged) << damage;
        EXPECT_EQ(common.Name(), "first") << "a damaged file changed the record: " << damage;
        phone.Save(common);
        phone.Save(common);
        EXPECT_EQ(ReadText(file + ".damaged"), damage) << "what may still be mended was written over";
    }
}

TEST(LocalSave, ARecordMayGoWhileItsFileIsWorkedOn) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    int answers = 0;
    const auto count = Free([&answers] { answers++; });
    {
        Saved::Common common;
        common.SetName("Ann");
        common.Save(count);
        common.Load(count);
    }
    phone.Settle();
    EXPECT_EQ(answers, 2);
    phone.Load(phone.Records().common);
    EXPECT_EQ(phone.Records().common.Name(), "Ann");
}

TEST(LocalSave, WithoutAFolderASaveFailsAndAnswers) {
    Phone phone("");
    EXPECT_EQ(phone.Save(phone.Records().common), 1);
    EXPECT_TRUE(phone.Records().common.IsDirty());
    EXPECT_EQ(phone.Load(phone.Records().common), FileState::Missing);
}

}
