#include "shell/downloads/MasterDataLoader.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/BoostTables.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/device/Device.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/chrome/ConnectingView.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>
#include <numeric>

namespace {

constexpr std::size_t BOOST_GROUP = 0;
constexpr std::size_t MOST_AT_ONCE = 4;

}

void MasterDataLoader::LoadVersion(Callback onFinish) {
    StartCoroutine(LoadVersionProc(std::move(onFinish)));
}

void MasterDataLoader::LoadMasterData(const std::string& group, Callback onFinish) {
    StartCoroutine(LoadSingleProc(OriginalMasterData::PositionOf(group), std::move(onFinish)));
}

void MasterDataLoader::LoadAllMasterData(Callback dlDone, Callback loadDone, bool isDLOnly) {
    StartCoroutine(LoadAllMasterDataProc(std::move(dlDone), std::move(loadDone), isDLOnly));
}

std::int64_t MasterDataLoader::MasterSize(const std::string& group) {
    return IsOld(group) ? serverVersion.Of(group).size_ : 0;
}

std::int64_t MasterDataLoader::GetDLSize() {
    const auto& types = OriginalMasterData::GroupTypes();
    return std::accumulate(types.begin(), types.end(), std::int64_t(0),
                           [this](std::int64_t sum, const auto& type) { return sum + MasterSize(type.file); });
}

std::string MasterDataLoader::CreateInfomationURL(const std::string& address) {
    constexpr std::int64_t TICKS_TO_1970 = 116'444'736'000'000'000; // of 100 ns, from the year 1601 on
    const std::int64_t now = Application::Current().GetDevice().clock.now() * 10'000 + TICKS_TO_1970;
    return address + "?t=" + std::to_string(now);
}

std::string MasterDataLoader::CreateMasterURL(const std::string& name) {
    return NetworkConfig::Instance()->MasterDataURL() + LocalSave::GetHash(name);
}

void MasterDataLoader::Delete() {
    for (const OriginalMasterData::GroupType& type : OriginalMasterData::GroupTypes())
        LocalSave::Delete(type.file);
    LocalSave::Delete(OriginalMasterVersion::LOCAL_NAME);
    LocalSave::Delete(OriginalMasterVersion::TYPE_NAME);
    localVersion.ClearVersions();
    serverVersion.ClearVersions();
}

void MasterDataLoader::ForceTitleBack() {
    StopAllCoroutines();
    SceneRoot::Instance()->ForceTitleBack();
}

Routine MasterDataLoader::LoadVersionProc(Callback onFinish) {
    co_yield localVersion.LoadProc();
    co_yield serverVersion.LoadProc();
    const std::int32_t known = serverVersion.masterversion().version_;
    const std::int32_t asked = Player().version.masterDataRequireVersion;
    const std::int32_t required = asked > 0 ? asked : NetworkConfig::Instance()->MasterVersion();
    if (known == 0 || known != required || LocalVersion() == 0) {
        const auto checkIndex = [](const std::string& text) {
            OriginalMasterVersion index;
            index.Setting(text);
            if (index.masterversion().version_ == 0)
                throw std::runtime_error("no versions in the index");
        };
        co_yield DownloadProc(OriginalMasterVersion::TYPE_NAME, checkIndex, {}, true);
        co_yield serverVersion.LoadProc();
        co_yield SaveLocalVersion();
    }
    onFinish();
}

Routine MasterDataLoader::LoadSingleProc(std::size_t position, Callback onFinish) {
    const bool isNew = IsOld(FileOf(position));
    co_yield LoadMasterDataProc(position, std::make_shared<std::int64_t>(0), false);
    if (isNew)
        co_yield SaveLocalVersion();
    onFinish();
}

Routine MasterDataLoader::LoadAllMasterDataProc(Callback dlDone, Callback loadDone, bool isDLOnly) {
    struct Running {
        RoutineHandle routine;
        GroupBytes bytes;
    };
    std::vector<Running> running;
    const auto& types = OriginalMasterData::GroupTypes();
    const bool isNew = std::ranges::any_of(types, [this](const auto& type) { return IsOld(type.file); });
    const std::int64_t maxSize = GetDLSize();
    std::int64_t doneSize = 0;
    dlProgress = 0;
    const auto takeDone = [&] {
        std::erase_if(running, [&](const Running& group) {
            if (group.routine->KeepWaiting())
                return false;
            doneSize += *group.bytes;
            dlDone();
            return true;
        });
        const std::int64_t targetSize = running.empty() ? 0 : *running.back().bytes;
        if (isDLOnly && maxSize > 0)
            dlProgress = float(targetSize) / float(maxSize) * progress + float(doneSize) / float(maxSize);
    };

    const std::size_t mostAtOnce = isDLOnly ? 1 : MOST_AT_ONCE;
    for (std::size_t position = 0; position < OriginalMasterData::GROUP_COUNT; position++) {
        const auto bytes = std::make_shared<std::int64_t>(0);
        running.push_back({StartCoroutine(LoadMasterDataProc(position, bytes, isDLOnly)), bytes});
        for (takeDone(); running.size() >= mostAtOnce; takeDone())
            co_yield NextFrame;
    }
    for (; !running.empty(); takeDone())
        co_yield NextFrame;
    dlProgress = 1;
    if (isNew)
        co_yield SaveLocalVersion();
    loadDone();
}

Routine MasterDataLoader::LoadMasterDataProc(std::size_t position, GroupBytes bytes, bool isDLOnly) {
    const std::string file = FileOf(position);
    for (int reads = 1;; reads++) {
        if (IsOld(file)) {
            *bytes = MasterSize(file);
            co_yield DownloadGroupProc(position);
            localVersion.Of(file).version_ = serverVersion.Of(file).version_;
            mustRead[position] = true;
        }
        if (isDLOnly || !mustRead[position])
            co_return;
        co_yield ReadGroupProc(position);
        if (!mustRead[position])
            co_return;
        localVersion.Of(file).version_ = 0; // its file is lost or damaged
        if (reads % 2 == 0)
            co_yield OpenErrorDialog(Localized("GEN_0303"));
    }
}

Routine MasterDataLoader::DownloadGroupProc(std::size_t position) {
    const OriginalMasterData::GroupType& type = OriginalMasterData::GroupTypes()[position];
    if (position != BOOST_GROUP) {
        co_yield DownloadProc(type.file, [&type](const std::string& text) { type.read(text); });
        co_return;
    }
    const auto names = std::make_shared<std::vector<std::string>>();
    const auto takeNames = [names](const std::string& text) { *names = BoostTables::NamesOfFiles(text); };
    co_yield DownloadProc(type.file, takeNames, [this](float value) { progress = value; });
    for (std::size_t i = 0; i < names->size(); i++) {
        const auto check = [name = (*names)[i]](const std::string& text) { BoostTables::CheckFile(name, text); };
        const auto showPart = [this, i, count = float(names->size())](float value) {
            progress = value * (1 / count) + float(i) / count;
        };
        co_yield DownloadProc((*names)[i], check, showPart);
    }
    progress = 0;
}

/// The mark stays when the file can't be read.
Routine MasterDataLoader::ReadGroupProc(std::size_t position) {
    const auto group = std::make_shared<OriginalMasterData::Group>();
    const auto take = [group, position, folder = Application::Current().GetDevice().dataFolder](const auto& text) {
        *group = position == BOOST_GROUP ? BoostTables::ReadGroup(text, folder)
                                         : OriginalMasterData::GroupTypes()[position].read(text);
    };
    Answer read;
    LocalSave::MasterLoad(FileOf(position), take, read.Hand());
    co_yield read;
    if (!read.HasCome())
        co_return;
    DataBaseRoot::Instance()->MasterData->original.Replace(position, std::move(*group));
    mustRead[position] = false;
}

/// Ends once the file is stored. After some failures the player says whether to go on.
Routine MasterDataLoader::DownloadProc(std::string name, LocalSave::TakeMaster take,
                                       std::function<void(float)> onProgress, bool isConnecting) {
    NvAssetBundleManager& files = *NvAssetBundleManager::Instance();
    for (int tries = 1;; tries++) {
        bool isRefused = false; // by this device, not by the server
        ConnectingView view;
        if (isConnecting)
            view.Show();
        const auto download = files.DownloadData(CreateMasterURL(name));
        for (; !download->IsDone(); co_yield NextFrame)
            if (onProgress)
                onProgress(download->Progress());
        view.Hide();
        if (download->Error().empty()) {
            AnswerOf<Written> written;
            LocalSave::MasterBinarySave({download, &download->Body()}, name, take, written.Hand());
            co_yield written;
            if (written && *written == Written::Well)
                co_return;
            isRefused = bool(written);
            if (written && *written == Written::DiskIsFull) {
                co_yield files.TellDiskFull(files.GetErrorCode(name, nullptr, files.kDownloadDiskFullErrorMessage));
                tries = 0;
                continue;
            }
        } else {
            Log("master file " + name, download->Error());
        }
        if (tries == TRIES || download->HasTimedOut()) { // half a minute of silence is enough
            const std::string code = files.GetErrorCode(name, nullptr, files.kNotStoredErrorMessage);
            co_yield OpenErrorDialog(isRefused ? Localized("GEN_0310", {code}) : Localized("GEN_0303"));
            tries = 0;
        }
    }
}

/// An empty text counts as none. Gives up after some tries, or half a minute of silence, and then says why.
Routine MasterDataLoader::TextProc(std::function<std::string()> makeUrl, std::shared_ptr<std::string> text,
                                   std::shared_ptr<std::string> error) {
    for (int tries = 0; tries < TRIES && text->empty(); tries++) {
        const auto download = NvAssetBundleManager::Instance()->DownloadData(makeUrl());
        while (!download->IsDone())
            co_yield NextFrame;
        *error = download->Error();
        if (error->empty())
            *text = download->Body();
        else
            Log("master text", *error);
        if (download->HasTimedOut())
            co_return;
    }
}

Routine MasterDataLoader::LoadInfomationJsonProc(std::string path, bool isAwaited) {
    const auto text = std::make_shared<std::string>(), error = std::make_shared<std::string>();
    const std::string address = NetworkConfig::Instance()->InfomationServer() + path;
    co_yield TextProc([address] { return CreateInfomationURL(address); }, text, error);
    if (error->empty() || address != infomationAddress)
        infomationJson = *text;
    infomationAddress = address;
    if (error->empty() || !isAwaited || !ClientRequest::Instance()->IsServerConnected())
        co_return; // nobody who isn't logged in is told of servers that he doesn't need
    ClientRequest::Instance()->Disconnect();
    co_yield ClientRequest::Instance()->Hello(); // which tells the player when there is no connection at all
}

Routine MasterDataLoader::LoadMaintenanceJsonProc() {
    for (;;) {
        const auto text = std::make_shared<std::string>(), error = std::make_shared<std::string>();
        co_yield TextProc([] { return CreateInfomationURL(NetworkConfig::Instance()->MaintenanceServer()); }, text,
                          error);
        const bool isRead =
            Guard("maintenance notice", [&text] { Player().maintenance.Setting(text->empty() ? "{}" : *text); });
        if (error->empty() && isRead)
            co_return;
        co_yield OpenErrorDialog(Localized("GEN_0303"));
    }
}

Routine MasterDataLoader::SaveLocalVersion() {
    localVersion.masterversion().version_ = serverVersion.masterversion().version_;
    co_yield localVersion.SaveProc(); // when that fails, the groups are downloaded again after the next start
}

Routine MasterDataLoader::OpenErrorDialog(std::string message) {
    while (isAllReadyRequestError)
        co_yield NextFrame;
    isAllReadyRequestError = true;
    const Finally closedAgain([this] { isAllReadyRequestError = false; });
    const Question again = Question::Retry(message);
    co_yield again; // after somebody else's error
    if (again.IsAnswered() && !again.IsYes())
        ForceTitleBack();
}
