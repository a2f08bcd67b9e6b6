#pragma once

#include "data/master/OriginalMasterData.hpp"
#include "data/master/OriginalMasterVersion.hpp"
#include "data/records/LocalSave.hpp"
#include "engine/Application.hpp"

#include <array>
#include <functional>
#include <string>

/// Brings the design tables from the data server onto the device, and from there into memory. Only what changed is
/// downloaded again. A file replaces the old one only once it was read through.
class MasterDataLoader : public Component {
public:
    static constexpr int TRIES = 4; // before the player is asked

    FIELDS()

    MasterDataLoader() { localVersion.OverrideHash(OriginalMasterVersion::LOCAL_NAME); }

    /// Every group is read again when it is loaded next. What the game was loading before its new start ends.
    void Initialize() {
        StopAllCoroutines();
        mustRead.fill(true);
    }

    /// Learns which versions the data server has.
    void LoadVersion(Callback onFinish);

    /// One group by its name, such as "SettingGroup".
    void LoadMasterData(const std::string& group, Callback onFinish);

    /// All groups. `dlDone` runs after each of them. Downloads alone leave the tables in memory as they are.
    void LoadAllMasterData(Callback dlDone, Callback loadDone, bool isDLOnly);

    /// What is still to be downloaded, in bytes.
    std::int64_t MasterSize(const std::string& group);
    std::int64_t GetDLSize();

    /// Of the pass that LoadAllMasterData began last, from 0 to 1.
    float DlProgress() const { return dlProgress; }

    /// What came last from the same address stays when none can be fetched. Only who waits for them sees whether he is
    /// still connected.
    Routine LoadInfomationJsonProc(std::string path, bool isAwaited = true);
    const std::string& InfomationJson() const { return infomationJson; }
    /// Brings the notice into the mirror; an empty one says that the servers are open.
    Routine LoadMaintenanceJsonProc();

    /// Of all tables on this device; 0 when it has none.
    std::int32_t LocalVersion() { return localVersion.masterversion().version_; }

    /// Forgets all files and versions. The tables in memory stay.
    void Delete();

    /// Gives up whatever runs here and returns to the title.
    void ForceTitleBack();

    static std::string CreateMasterURL(const std::string& name);
    /// With the time behind it, so that no cache answers.
    static std::string CreateInfomationURL(const std::string& address);

private:
    /// What a group's routine downloads.
    using GroupBytes = std::shared_ptr<std::int64_t>;

    Routine LoadVersionProc(Callback onFinish);
    Routine LoadMasterDataProc(std::size_t position, GroupBytes bytes, bool isDLOnly);
    Routine LoadSingleProc(std::size_t position, Callback onFinish);
    Routine LoadAllMasterDataProc(Callback dlDone, Callback loadDone, bool isDLOnly);
    Routine DownloadGroupProc(std::size_t position);
    Routine ReadGroupProc(std::size_t position);
    Routine DownloadProc(std::string name, LocalSave::TakeMaster take, std::function<void(float)> onProgress = {},
                         bool isConnecting = false);
    Routine TextProc(std::function<std::string()> makeUrl, std::shared_ptr<std::string> text,
                     std::shared_ptr<std::string> error);
    Routine SaveLocalVersion();
    Routine OpenErrorDialog(std::string message);

    /// Or not there yet, which the index needn't know.
    bool IsOld(const std::string& group) {
        const std::int32_t version = localVersion.Of(group).version_;
        return version == 0 || version != serverVersion.Of(group).version_;
    }
    static const std::string& FileOf(std::size_t position) { return OriginalMasterData::GroupTypes()[position].file; }

    OriginalMasterVersion serverVersion, localVersion;
    std::array<bool, OriginalMasterData::GROUP_COUNT> mustRead{};
    bool isAllReadyRequestError = false; // one of our dialogs is open
    float progress = 0;                  // of the boost group, which has many files
    float dlProgress = 0;
    std::string infomationJson, infomationAddress;
};
