#include "requests/InformationFunction.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/CustomMessage.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "shell/platform/Browser.hpp"

#include <algorithm>
#include <array>

namespace {

using Notice = InformationFunction::Notice;

struct JsonList {
    std::vector<Notice> list;
    FIELDS(list)
};

struct Category {
    const char *nameId, *icon;
};
constexpr std::array<Category, 7> CATEGORIES{{{"GEN_0502", "icons/options"},
                                              {"GEN_0500", "icons/news"},
                                              {"GEN_0504", "icons/award"},
                                              {"GEN_0505", "icons/gacha"},
                                              {"GEN_0501", "icons/up"},
                                              {"GEN_0503", "icons/warning"},
                                              {"GEN_0506", "icons/star"}}};

Category CategoryOf(std::int32_t number) {
    return number >= 0 && number < int(CATEGORIES.size()) ? CATEGORIES[std::size_t(number)] : Category{"", ""};
}

/// In the player's language.
std::string NewsFolder() {
    const std::string index = NetworkConfig::Instance()->InfomationServer();
    return index.substr(0, index.rfind('/'));
}

}

Routine InformationFunction::GetJson(CallbackOf<std::vector<Notice>> onRead, bool isAwaited) {
    constexpr std::int32_t OTHER_PLATFORM = 2;
    if (!Browser::IsWebAddress(NetworkConfig::Instance()->InfomationServer()))
        co_return;
    const Ref<MasterDataLoader> loader = DataBaseRoot::Instance()->MasterData->loader;
    co_yield loader->LoadInfomationJsonProc("", isAwaited);
    if (loader->InfomationJson().empty())
        co_return;
    std::vector<Notice> notices;
    Guard("news", [&] { notices = FromJsonText<JsonList>("{\"list\": " + loader->InfomationJson() + "}").list; });
    std::erase_if(notices, [](const Notice& notice) { return notice.platform == OTHER_PLATFORM; });
    for (Notice& notice : notices)
        for (std::string* const text :
             {&notice.simpleTitle, &notice.simpleText, &notice.detailTitle, &notice.detailText})
            *text = WithAddresses(CustomMessage::WithLocalDates(*text));
    onRead(std::move(notices));
}

Routine InformationFunction::UpdateProc(bool isAwaited) {
    AnswerOf<std::vector<Notice>> notices;
    co_yield GetJson(notices.Hand(), isAwaited);
    Player().information.AddListData(notices ? *notices : std::vector<Notice>());
}

const Notice* InformationFunction::Find(std::int32_t id) {
    const std::vector<Notice>& list = Player().information.List();
    const auto found = std::ranges::find(list, id, &Notice::id);
    return found == list.end() ? nullptr : &*found;
}

bool InformationFunction::IsUnread(std::int32_t id) {
    return std::ranges::count(Saves().information.ReadIdList(), id) == 0;
}

bool InformationFunction::HasUnread() {
    return std::ranges::any_of(Player().information.List(), IsUnread, &Notice::id);
}

std::string InformationFunction::WithAddresses(std::string text) {
    constexpr std::string_view ROOT = "{root}";
    const std::string folder = NewsFolder();
    for (std::size_t found = text.find(ROOT); found != text.npos; found = text.find(ROOT, found + folder.size()))
        text.replace(found, ROOT.size(), folder);
    return text;
}

std::string InformationFunction::GetInfomationType(std::int32_t category) {
    return Localized(CategoryOf(category).nameId);
}

std::string InformationFunction::GetIcon(std::int32_t category) {
    return CategoryOf(category).icon;
}

std::string InformationFunction::BannerAddress(const Notice& notice) {
    return notice.bannerPath.empty() ? "" : NewsFolder() + "/img/" + notice.bannerPath;
}
