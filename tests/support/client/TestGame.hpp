#pragma once

#include "GameTypes.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

/// The client before its first screen.
class TestGame : public TestEngine {
public:
    explicit TestGame(TypeTable types = GameTypes(), const Content& content = GameContent(CONTENT_FOLDER))
        : TestGame(std::move(types), content, content) {}
    /// An app that is older than what it downloads.
    TestGame(TypeTable types, const Content& content, const Content& olderContent);

    /// Changes to a screen, and waits until it is shown.
    template <class T = SceneBase>
    T& GoTo(const std::string& sceneTag) {
        TapTo(sceneTag);
        RunSeconds(1);
        return dynamic_cast<T&>(*ActiveScene());
    }

    template <class T = CommonDialog>
    static T& TopDialog() {
        return dynamic_cast<T&>(*PiledScene());
    }

    /// Waits until the player can answer it.
    CommonDialog& ErrorDialog();
    /// When this one of the scenes that lie over others closes, an error is told just then.
    static void TellErrorAfter(const std::string& sceneTag);

    /// Waits for what takes longer, such as a battle.
    bool Lasts(const std::function<bool()>& isOver);

    /// Then waits for what it leads to.
    void PressBackKey(double seconds = 1);

    /// The client learns all that the server holds of the player.
    bool Download();

    /// The player changes the language.
    void Speak(Language language);

    /// Runs it to its end.
    bool Finish(Routine routine);
};

/// The player wins a rated battle of which the server has yet to hear.
Routine WinUntold();
