#include "data/records/Phone.hpp"
#include "engine/sound/Sound.hpp"
#include "support/engine/FullDisk.hpp"

#include <gtest/gtest.h>

namespace {

std::size_t FilesIn(const TemporaryFolder& folder) {
    return static_cast<std::size_t>(std::distance(std::filesystem::directory_iterator(folder.Path()), {}));
}

void LoadAll(Phone& phone) {
    const RoutineHandle loading = phone.Records().StartCoroutine(phone.Records().Load());
    while (loading->KeepWaiting())
        phone.Settle();
}

TEST(LocalSaveData, WritesOnlyWhatHasChangedAndAnswersOnce) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    int answers = 0;
    const auto count = Free([&answers] { answers++; });
    phone.Records().Save(count);
    EXPECT_EQ(answers, 1) << "with nothing to write the answer comes within the call";

    phone.Records().common.SetName("Ann");
    phone.Records().honor.UpdateSortType(3);
    phone.Records().friendData.SetSessionKey("key");
    phone.Records().latestAttentionVersion.UpdateVersion(Saved::LatestAttentionVersion::VerType::Gasha, 5);
    phone.Records().Save(count);
    EXPECT_EQ(answers, 1);
    phone.Settle();
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(FilesIn(folder), 4u);
}

TEST(LocalSaveData, ComesBackAtTheNextStart) {
    const TemporaryFolder folder;
    {
        Phone phone(folder.Path());
        LocalSaveData& records = phone.Records();
        records.common.UpdateViewLanguage(Language::French);
        records.party.UpdateSearchParam({.attribute = {.exclusionBlue = true}}, Saved::Party::SelectType::Boost);
        records.equip.UpdateOrderType(Saved::Equip::ListType::Sale, Saved::SortingType::Ascending);
        records.expItemCach.UpdateAttributeFlg(5);
        records.honor.UpdateFilterFlg(std::array<std::uint8_t, 3>{1, 2, 3});
        records.information.AddReadId(7);
        records.storyData.SetNotNew(12);
        records.onlineData.SetSession({.sessionKey = std::string("abc")});
        records.Save({});
    } // an app that ends still finishes its files
    EXPECT_NE(ReadText(FileOf(folder, "LocalSaveData+Online")).find(R"("_str": "abc")"), std::string::npos);

    Phone phone(folder.Path());
    LoadAll(phone);
    const LocalSaveData& records = phone.Records();
    EXPECT_EQ(records.common.GetOther().viewLanguage_, Language::French);
    EXPECT_TRUE(records.party.BoostList().attribute.exclusionBlue);
    EXPECT_FALSE(records.party.SelectList().attribute.exclusionBlue);
    EXPECT_EQ(records.equip.GetOrderType(Saved::Equip::ListType::Sale), Saved::SortingType::Ascending);
    EXPECT_EQ(records.equip.GetOrderType(Saved::Equip::ListType::Change), Saved::SortingType::Descending);
    EXPECT_EQ(records.expItemCach.FilterAttributeFlg(), 5);
    EXPECT_EQ(records.honor.FilterFlg()[2], 3);
    EXPECT_EQ(records.information.ReadIdList(), std::vector{7});
    EXPECT_FALSE(records.storyData.IsNew(12));
    EXPECT_EQ(records.onlineData.GetSession().sessionKey.value.Text(), "abc");

    EXPECT_TRUE(records.party.IsDirty() && records.expItemCach.IsDirty() && records.honor.IsDirty());
    EXPECT_FALSE(records.common.IsDirty() || records.equip.IsDirty() || records.storyData.IsDirty());
}

TEST(LocalSaveData, FilesMayLackWhatLaterVersionsAdded) {
    const TemporaryFolder folder;
    WriteText(FileOf(folder, "LocalSaveData+Common"), R"({"sound_": {"bgmVolume_": 0}, "unknown": 1,
                                                              "other_": {"viewLanguage_": 99, "isEventNotice_": false}})");
    WriteText(FileOf(folder, "LocalSaveData+Equip"), R"({"sortParams": [{"sortType_": 2}]})");
    WriteText(FileOf(folder, "LocalSaveData+Online"),
              R"({"sessionInfo": {"session": {"_sessionKey": {"_str": "abc"}}}})");
    Phone phone(folder.Path());
    LoadAll(phone);
    const Saved::Common& common = phone.Records().common;
    EXPECT_EQ(common.GetSound().bgmVolume_, 0);
    EXPECT_EQ(common.GetSound().seVolume_, 2);
    EXPECT_EQ(common.GetOther().viewLanguage_, Language::Japanese) << "nobody can read the one that was chosen";
    EXPECT_FALSE(common.GetOther().isEventNotice_);
    EXPECT_EQ(common.GetScreen().drawQuarity_, Saved::ScreenQuality::Middle);
    EXPECT_TRUE(common.GetScreen().isTapEffectView_);
    EXPECT_EQ(phone.Records().equip.GetSortType(Saved::Equip::ListType::Change), 2);
    EXPECT_EQ(phone.Records().equip.GetSortType(Saved::Equip::ListType::Sale), 0);
    EXPECT_TRUE(phone.Records().onlineData.ExistsSession()) << "a battle that was cut off";
}

TEST(LocalSaveData, ReadingAgainTakesNothingBackThatCouldNotBeWritten) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    Saved::Common& options = phone.Records().common;
    options.UpdateViewLanguage(Language::French);
    phone.Save(options);
    {
        const FullDisk full(0);
        options.UpdateViewLanguage(Language::Spanish);
        phone.Save(options);
    }
    LoadAll(phone);
    EXPECT_EQ(options.GetOther().viewLanguage_, Language::Spanish);
}

TEST(LocalSaveData, DeletedRecordsAreGoneAlsoWhenASaveStillRuns) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    phone.Records().message.UpdateData(1, "text");
    phone.Records().Save({});
    phone.Records().Delete();
    phone.Settle();
    EXPECT_EQ(FilesIn(folder), 0u);
}

TEST(LocalSaveData, AResetRecordLeavesNoCopyOfWhatItHeld) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    Saved::Message& message = phone.Records().message;
    for (const char* const text : {"first", "second"}) {
        message.UpdateData(1, text);
        phone.Save(message);
    }
    EXPECT_EQ(FilesIn(folder), 2u);
    message.Reset();
    phone.Save(message);
    EXPECT_EQ(FilesIn(folder), 1u);
}

TEST(AccountRecord, ItsKeyLiesSealedInTheFile) {
    constexpr const char* KEY = "0f8fad5b-d9cb-469f-a165-70867728950e";
    constexpr const char* TYPE = "LocalSaveData+UserData";
    const TemporaryFolder folder;
    WriteText(FileOf(folder, TYPE), std::string(R"({"uid_": 7, "key_": ")") + KEY + R"("})"); // by an old version
    for (int starts = 0; starts < 3; starts++) {
        Phone phone(folder.Path());
        Saved::UserData& account = phone.Records().userData;
        EXPECT_EQ(phone.Load(account), SaveBase::FileState::Read);
        EXPECT_TRUE(account.IsCreateUser());
        EXPECT_EQ(account.Key(), KEY);
        phone.Save(account);
        EXPECT_EQ(account.Key(), KEY);
        EXPECT_EQ(ReadText(FileOf(folder, TYPE)).find(KEY), std::string::npos);
        EXPECT_NE(ReadText(FileOf(folder, TYPE)).find(R"("key_": "1:)"), std::string::npos);
    }
}

/// A player's account on his device, which has written it once.
class SavedAccount : public testing::Test {
protected:
    SavedAccount() {
        account.UpdateGuidAndKey("guid", "key");
        account.UpdateUid(7);
        phone.Save(account);
    }

    TemporaryFolder folder;
    Phone phone{folder.Path()};
    Saved::UserData& account = phone.Records().userData;
};

TEST_F(SavedAccount, StaysWhenTheDeviceCannotOpenItsKey) {
    const std::string before = ReadText(FileOf(folder, "LocalSaveData+UserData"));
    const std::array<std::string, 2> copies{"keys", "keys.2"};
    for (const std::string& copy : copies)
        std::filesystem::rename(folder.Path() / copy, folder.Path() / ("lost" + copy));
    phone.Load(account);
    EXPECT_EQ(account.Key(), "");
    EXPECT_EQ(account.Uid(), 7);
    phone.Save(account);
    EXPECT_EQ(ReadText(FileOf(folder, "LocalSaveData+UserData")), before)
        << "the sealed key may still be opened one day";
    for (const std::string& copy : copies)
        std::filesystem::rename(folder.Path() / ("lost" + copy), folder.Path() / copy);
    EXPECT_EQ(account.Key(), "key");
}

/// The server doesn't let the player fetch another one. Later he makes one.
TEST_F(SavedAccount, IsThereAgainUntilAnotherTakesItsPlace) {
    account.Leave();
    account.SetTakeOver({.guid = "wanted", .playerId = "", .key = {"its key"}});
    phone.Save(account);
    phone.Load(account);
    EXPECT_TRUE(account.HasLeft() && !account.IsCreateUser()) << "it may have come";
    account.SetTakeOver({});
    phone.Save(account);
    phone.Load(account);
    EXPECT_EQ(account.Uid(), 7);
    EXPECT_EQ(account.Key(), "key");
    account.Leave();
    account.UpdateGuidAndKey("new", "new key");
    phone.Save(account);
    phone.Load(account);
    EXPECT_FALSE(account.IsCreateUser());
    EXPECT_EQ(account.Guid(), "new");
}

TEST_F(SavedAccount, ComesFromThePreviousCopyWhenTheFileLacksIt) {
    phone.Save(account);
    const std::string file = FileOf(folder, "LocalSaveData+UserData"), good = ReadText(file);
    for (const std::string& damage : {std::string("\"uid_\""), std::string("\"1:")}) { // one bit of each
        std::string text = good;
        text[text.find(damage) + 1] ^= 1;
        WriteText(file, text);
        EXPECT_EQ(phone.Load(account), SaveBase::FileState::Read);
        EXPECT_EQ(account.Uid(), 7) << text;
        EXPECT_EQ(account.Key(), "key") << text;
    }
}

TEST(AccountRecord, AFailedSaveIsTriedAgainWithTheNextSceneChange) {
    const TemporaryFolder folder;
    const std::filesystem::path data = folder.Path() / "data"; // not there yet, so nothing can be written
    Phone phone(data);
    Saved::UserData& account = phone.Records().userData;
    account.UpdateUid(7);
    phone.Save(account);
    EXPECT_TRUE(account.HasSaveFailed());
    std::filesystem::create_directory(data);
    phone.Records().Save({});
    phone.Settle();
    EXPECT_FALSE(account.HasSaveFailed());
    account.UpdateUid(0);
    phone.Load(account);
    EXPECT_EQ(account.Uid(), 7);
}

TEST(AccountRecord, TheFirstOneOnAFullDiskIsToldAsSuch) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    Saved::UserData& account = phone.Records().userData;
    account.UpdateGuidAndKey("guid", "key");
    {
        const FullDisk disk(0);
        phone.Save(account);
    }
    EXPECT_STREQ(account.SaveErrorId(), "GEN_0300");
}

TEST(AccountRecord, NoNewAccountTakesThePlaceOfADamagedOne) {
    const TemporaryFolder folder;
    Phone phone(folder.Path());
    Saved::UserData& account = phone.Records().userData;
    EXPECT_FALSE(account.MayCreateUser()) << "nobody has looked yet";
    phone.Load(account);
    EXPECT_TRUE(account.MayCreateUser());
    WriteText(FileOf(folder, "LocalSaveData+UserData"), "{\"uid_\": ");
    phone.Load(account);
    EXPECT_FALSE(account.IsCreateUser() || account.MayCreateUser());
}

TEST(Records, RememberBattlesAndMarks) {
    Saved::Online online;
    EXPECT_FALSE(online.ExistsSession());
    for (std::uint8_t result = 0; result < 12; result++)
        online.AddResult(result);
    EXPECT_EQ(online.Results().size(), 10u);
    EXPECT_EQ(online.Results().front(), 2);

    Saved::Character character;
    EXPECT_TRUE(character.UpdateClearRankBonusCount(5));
    EXPECT_FALSE(character.UpdateClearRankBonusCount(3));
    EXPECT_EQ(character.ClearRankBonusCount(), 5);

    Saved::Story story;
    Zephyk::Api::PlayStoryBattleRequest request{.storyId = 4, .sallyCharacter6Id = 9, .useSkipTicket = 1};
    story.SetResumeBattleInfo(request, {.sessionInfo = {.sessionKey = std::string("abc")}}, true, 3);
    EXPECT_EQ(story.GetResumeBattleInfo().characterIds, (std::array{0, 0, 0, 0, 0, 9}));
    EXPECT_TRUE(story.GetResumeBattleInfo().exists && story.GetResumeBattleInfo().useSkipTicket);
    story.ClearResumeBattleInfo();
    EXPECT_FALSE(story.GetResumeBattleInfo().exists);

    Saved::UserData account;
    EXPECT_EQ(account.PlayerId(), "");
    account.UpdateUserCode("123", "f");
    EXPECT_EQ(account.PlayerId(), "JP123");
}

}
