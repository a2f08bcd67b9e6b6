#include "data/records/Phone.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <csignal>
#include <gtest/gtest.h>
#include <random>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

constexpr int KILLS = 200;
constexpr int LONGEST_LIFE = 30'000; // microseconds
constexpr std::size_t LONG_TEXT = 30'000;

/// One generation of values, which can be recognised in each record.
void Fill(LocalSaveData& records, std::int64_t generation) {
    const std::string text = std::to_string(generation);
    records.userData.UpdateUid(generation);
    records.userData.UpdateGuidAndKey(text, text);
    records.common.SetName(text);
    records.message.UpdateData(static_cast<std::int32_t>(generation % 2),
                               text + std::string(LONG_TEXT, static_cast<char>('a' + generation % 26)));
}

/// Saves one generation after the other until it is killed, and tells each that is written.
[[noreturn]] void SaveForEver(const std::filesystem::path& folder, std::int64_t generation, int written) {
    Phone phone(folder);
    while (true) {
        Fill(phone.Records(), ++generation);
        phone.Records().userData.Save({});
        phone.Records().Save({});
        phone.Settle();
        if (write(written, &generation, sizeof generation) != sizeof generation)
            _exit(EXIT_FAILURE);
    }
}

/// The last generation that the process said was written.
std::int64_t RunAndKill(const std::filesystem::path& folder, std::int64_t generation, std::mt19937& random) {
    int ends[2];
    if (pipe(ends) != 0)
        throw std::runtime_error("no pipe");
    const pid_t process = fork();
    if (process == 0)
        SaveForEver(folder, generation, ends[1]);
    close(ends[1]);
    const auto readNext = [&] { return read(ends[0], &generation, sizeof generation) == sizeof generation; };
    EXPECT_TRUE(readNext());
    std::this_thread::sleep_for(std::chrono::microseconds(random() % LONGEST_LIFE));
    kill(process, SIGKILL);
    while (readNext())
        continue;
    close(ends[0]);
    waitpid(process, nullptr, 0);
    return generation;
}

TEST(KilledWhileSaving, EachRecordIsTheOldOrTheNewOne) {
    const TemporaryFolder folder;
    std::mt19937 random(1);
    std::int64_t written = 0;
    int torn = 0;
    for (int kills = 0; kills < KILLS; kills++) {
        written = RunAndKill(folder.Path(), written, random);
        Phone phone(folder.Path());
        LocalSaveData& records = phone.Records();
        ASSERT_EQ(phone.Load(records.userData), SaveBase::FileState::Read);
        ASSERT_EQ(phone.Load(records.common), SaveBase::FileState::Read);
        ASSERT_EQ(phone.Load(records.message), SaveBase::FileState::Read);
        EXPECT_TRUE(phone.Log().empty()) << phone.Log().front();

        const std::int64_t uid = records.userData.Uid();
        EXPECT_TRUE(uid == written || uid == written + 1) << uid << " after " << written;
        EXPECT_EQ(records.userData.Guid(), std::to_string(uid));
        EXPECT_EQ(records.userData.Key(), std::to_string(uid));
        const std::int64_t named = std::stoll(records.common.Name());
        EXPECT_TRUE(named == written || named == written + 1) << named << " after " << written;
        const std::string newest = std::to_string(written);
        EXPECT_EQ(records.message.GetText(written % 2).substr(0, newest.size()), newest);
        torn += uid != named;
        written = std::max(uid, named);
    }
    RecordProperty("torn", torn);
    EXPECT_GT(torn, 0) << "no process was killed in the middle of its saves";
}

}
