#pragma once

#include "data/texts/LanguageMasterData.hpp"
#include "engine/scenario/LanguageManagerBase.hpp"
#include "scenes/demo/AdvMessageWindow.hpp"

class StoryDemoManager;

/// Gives a scene of the story to the engine that tells it, and the windows that it speaks in.
class AdvEngineStarterOrigin : public Component {
public:
    Ref<StoryDemoManager> manager;
    Ref<GameObject> windowPlace;
    std::vector<std::string> messageWindows; // templates
    FIELDS(manager, windowPlace, messageWindows)

    /// The scene must be held. Without it there is nothing to play.
    void LoadEngine(std::int32_t storyDemoId);
    void PlayDemo(std::int32_t storyDemoId);
    /// In all windows. A lesson looks like one.
    void SetTutorial(bool isTutorial);
    /// From the next text on, and as fast as it is read in that language.
    void Speak(Language language);

    /// By the name of its template.
    AdvMessageWindow* GetMessageWindow(const std::string& name) const;
    /// Only this one is seen. An unknown name shows the first.
    AdvMessageWindow& ChangeMessageWindow(const std::string& name);

    /// What stands in a text as "<localize=GEN_0003>", on one line, or, with arguments, as "<language=GEN:0003:a,b>".
    /// The first may also be a text of the scene's own. An id without a text stays as it is.
    static std::string Exchange(const LanguageManagerBase& own, const std::string& tag, const std::string& value);

private:
    void CreateMessageWindows();

    std::vector<Ref<AdvMessageWindow>> windows;
};
