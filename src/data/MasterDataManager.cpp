#include "data/MasterDataManager.hpp"

#include "engine/Application.hpp"
#include "engine/records/Records.hpp"

std::string MasterDataManager::CommonSetting(const std::string& key) {
    const Content& content = Application::Current().GetScenes().GetContent();
    const auto settings = FromJsonText<std::map<std::string, std::string>>(content.Read("master/common_setting.json"));
    const auto found = settings.find(key);
    if (found == settings.end())
        throw std::runtime_error("no common setting " + key);
    return found->second;
}
