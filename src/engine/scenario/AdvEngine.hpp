#pragma once

#include "engine/core/Component.hpp"
#include "engine/core/Event.hpp"
#include "engine/scenario/AdvCommand.hpp"
#include "engine/scenario/LanguageManagerBase.hpp"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

/// Somebody says something, after all that happens before it. What comes after the last words is a page without text.
struct AdvPage {
    std::vector<std::shared_ptr<AdvCommand>> commands;
    int number = 0;
    std::string characterLabel, text, voice, windowName;

    bool HasText() const { return !text.empty(); }
};

/// What was said, as the player can read it again.
struct AdvBackLog {
    int id = 0; // counts on, also when old ones go
    std::string characterLabel, text, voice;
};

/// Tells scenarios: pages of commands, with labels to jump to. The player taps from page to page. Who shows it all
/// listens to its events, and adds the commands that show more than text.
class AdvEngine : public Component {
public:
    using Param = std::variant<bool, int, float, std::string>;
    /// Empty for a command that it doesn't know. Those added last are asked first.
    using CommandMaker = std::function<std::shared_ptr<AdvCommand>(const AdvRow& row)>;
    struct Config {
        bool isAuto = false;
        float lettersPerSecond = 42;
        float autoSecondsPerLetter = 0.045f, autoPause = 1.1f; // after a page is fully shown
        float autoSpeed = 1;                                   // the rest is so many times as short
        std::size_t backLogSize = 100;
    };
    FIELDS()

    Config config;
    bool isInterrupted = false; // the player reads elsewhere: nothing new begins, nor does the scene end
    std::map<std::string, Param> param;
    Event onBeginPage, onBeginText, onTrigInput;
    LanguageManagerBase language;
    /// What texts hold in their tags: from the name of a tag and its value to what the player reads in its place.
    std::function<std::string(const std::string& tag, const std::string& value)> exchange;

    void AddCommands(CommandMaker maker) { makers.push_back(std::move(maker)); }
    /// As the player reads it: "<language=CMN:0103>" in it becomes the text of that id.
    std::string TextOf(const std::string& key) const;
    /// Makes all commands. A row that makes no sense is logged and left out.
    void ReadScenario(const std::vector<AdvRow>& rows);

    /// Goes on at the label once the present command is over. Throws when there is none.
    void JumpScenario(const std::string& label);
    bool HasLabel(const std::string& label) const { return labels.contains(label); }
    void BeginScenario() { JumpAt(0); }
    void EndScenario();
    bool IsEndScenario() const { return !isTelling; }

    /// Shows the rest of the text, then goes on. While input is held, nobody goes on.
    void Tap();
    /// The player has done what the text asks for. It ends, whatever is still to be read.
    void GoOn() { isDone = true; }
    /// The player can't go on as long as somebody keeps what this returns.
    [[nodiscard]] std::shared_ptr<const void> HoldInput();
    bool IsInputHeld() const { return isInterrupted || hold.use_count() > 1; }

    const AdvPage& Page() const { return *page; }
    /// Of the last text, from 0 to 1.
    float ShownPart() const { return shownPart; }
    bool IsLastText() const { return page && page->number >= lastText; }
    bool IsWaitingForInput() const { return isWaiting && !IsInputHeld(); }
    /// By the player. A page may also go on by itself.
    bool IsTapped() const { return isTapped; }
    const std::deque<AdvBackLog>& BackLog() const { return backLog; }

private:
    void JumpAt(std::size_t number);
    std::shared_ptr<AdvCommand> Make(const AdvRow& row);
    Routine TellProc();
    Routine TellText();

    std::vector<CommandMaker> makers;
    std::vector<std::unique_ptr<AdvPage>> pages;
    std::map<std::string, std::size_t> labels; // the page that each begins with
    std::deque<AdvBackLog> backLog;
    std::optional<std::size_t> next; // where a jump leads
    const AdvPage* page = nullptr;
    int lastText = 0, logged = 0;
    float shownPart = 0;
    bool isTelling = false, isWaiting = false, isTapped = false, isDone = false;
    std::shared_ptr<const int> hold = std::make_shared<int>(0);
};
