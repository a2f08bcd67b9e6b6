#include "scenes/demo/AdvEngineStarterOrigin.hpp"

#include "assets/ScreenHolders.hpp"
#include "engine/loading/Template.hpp"
#include "scenes/demo/StoryDemoManager.hpp"

#include <sstream>

namespace {

std::vector<std::string> Split(const std::string& text, char at) {
    std::vector<std::string> parts;
    std::istringstream rest(text);
    for (std::string part; std::getline(rest, part, at);)
        parts.push_back(part);
    return parts;
}

}

void AdvEngineStarterOrigin::LoadEngine(std::int32_t storyDemoId) {
    if (windows.empty())
        CreateMessageWindows();
    const Ref<StoryDemoHolder> holder = ScreenHolders::Instance()->storyDemoHolder;
    const auto scenario = holder->GetAssetScenario(storyDemoId);
    manager->master = holder->GetAssetMaster();
    if (!scenario || !manager->master)
        return;
    manager->sounds->settings = manager->master->sounds;
    AdvEngine& engine = *manager->engine;
    engine.language.texts = scenario->texts;
    Speak(LanguageMasterData::ViewLanguage());
    engine.language.findInGame = [](const std::string& key) {
        return LanguageMasterData::IsLocalizeText(key) ? std::optional(Localized(key)) : std::nullopt;
    };
    engine.exchange = [&own = engine.language](const std::string& tag, const std::string& value) {
        return Exchange(own, tag, value);
    };
    engine.ReadScenario(scenario->book);
}

void AdvEngineStarterOrigin::Speak(Language language) {
    AdvEngine& engine = *manager->engine;
    engine.language.currentLanguage = Languages::Of(language).code;
    const bool areLettersWords = language == Language::Japanese || language == Language::Chinese; // or nearly so
    engine.config.lettersPerSecond = areLettersWords ? 24 : 42;
    engine.config.autoSecondsPerLetter = areLettersWords ? 0.09f : 0.045f;
}

void AdvEngineStarterOrigin::PlayDemo(std::int32_t storyDemoId) {
    const std::string label = Format("{0:D8}", {storyDemoId});
    if (manager->engine->HasLabel(label))
        manager->engine->JumpScenario(label);
}

void AdvEngineStarterOrigin::SetTutorial(bool isTutorial) {
    for (const Ref<AdvMessageWindow>& window : windows)
        window->SetTutorial(isTutorial);
}

void AdvEngineStarterOrigin::CreateMessageWindows() {
    for (const std::string& name : messageWindows) {
        auto& window = Instantiate(Template<AdvMessageWindow>{name}, *windowPlace);
        window.GetGameObject().SetName(name.substr(name.rfind('/') + 1));
        window.GetGameObject().SetActive(false);
        windows.push_back(&window);
    }
}

AdvMessageWindow* AdvEngineStarterOrigin::GetMessageWindow(const std::string& name) const {
    const auto found = std::ranges::find_if(
        windows, [&](const Ref<AdvMessageWindow>& window) { return window->GetGameObject().Name() == name; });
    return found == windows.end() ? nullptr : found->Get();
}

AdvMessageWindow& AdvEngineStarterOrigin::ChangeMessageWindow(const std::string& name) {
    AdvMessageWindow* const wanted = GetMessageWindow(name);
    AdvMessageWindow& current = wanted ? *wanted : *windows.at(0);
    for (const Ref<AdvMessageWindow>& window : windows)
        window->GetGameObject().SetActive(window.Get() == &current);
    return current;
}

std::string AdvEngineStarterOrigin::Exchange(const LanguageManagerBase& own, const std::string& tag,
                                             const std::string& value) {
    if (tag == "localize") {
        std::string text = own.LocalizeText(value);
        if (LanguageMasterData::IsLocalizeText(value))
            std::erase(text, '\n');
        return text;
    }
    const std::vector<std::string> parts = Split(value, ':');
    if (parts.size() < 2)
        return value;
    const std::string id = parts[0] + '_' + parts[1];
    if (!LanguageMasterData::IsLocalizeText(id))
        return value;
    std::vector<FormatValue> arguments;
    if (parts.size() > 2)
        for (const std::string& argument : Split(parts[2], ','))
            arguments.push_back(argument);
    return Localized(id, arguments);
}
