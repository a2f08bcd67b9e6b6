#include "engine/scenario/AdvEngine.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/text/ParseNumber.hpp"
#include "engine/text/Utf8.hpp"

#include <algorithm>
#include <stdexcept>

namespace {

class JumpCommand : public AdvCommand {
public:
    explicit JumpCommand(const AdvRow& row) : AdvCommand(row), label(row.Need("Arg1")), param(row.Get("Arg2")) {}
    Routine Act(Ref<AdvEngine> engine) override {
        const auto found = engine->param.find(param);
        if (param.empty() || (found != engine->param.end() && found->second == AdvEngine::Param(true)))
            engine->JumpScenario(label);
        co_return;
    }

private:
    std::string label, param; // jumps only when this is true
};

class ParamCommand : public AdvCommand {
public:
    explicit ParamCommand(const AdvRow& row)
        : AdvCommand(row), name(row.Need("Arg1")), value(ValueOf(row.Get("Arg2", "true"))) {}
    Routine Act(Ref<AdvEngine> engine) override {
        engine->param[name] = value;
        co_return;
    }

private:
    static AdvEngine::Param ValueOf(const std::string& text) {
        if (text == "true" || text == "false")
            return text == "true";
        const auto number = TryParseNumber<float>(text);
        return number ? AdvEngine::Param(*number) : AdvEngine::Param(text);
    }

    std::string name;
    AdvEngine::Param value;
};

class WaitCommand : public AdvCommand {
public:
    explicit WaitCommand(const AdvRow& row) : AdvCommand(row), seconds(row.Number("Arg6", 0.5f)) {}
    Routine Act(Ref<AdvEngine>) override { co_yield Seconds{seconds}; }

private:
    float seconds;
};

}

std::shared_ptr<AdvCommand> AdvEngine::Make(const AdvRow& row) {
    for (auto maker = makers.rbegin(); maker != makers.rend(); ++maker)
        if (auto made = (*maker)(row))
            return made;
    if (row.command == AdvRow::JUMP)
        return std::make_shared<JumpCommand>(row);
    if (row.command == AdvRow::PARAM)
        return std::make_shared<ParamCommand>(row);
    if (row.command == AdvRow::WAIT)
        return std::make_shared<WaitCommand>(row);
    throw std::runtime_error("there is no command " + row.command);
}

void AdvEngine::ReadScenario(const std::vector<AdvRow>& rows) {
    EndScenario();
    pages.clear();
    labels.clear();
    page = nullptr;
    lastText = 0;
    bool isNewPage = true;
    for (const AdvRow& row : rows)
        Guard("scenario", [&] {
            if (row.command == AdvRow::LABEL) {
                labels[row.Need("Arg1")] = pages.size();
                isNewPage = true;
                return;
            }
            if (std::exchange(isNewPage, false)) {
                pages.push_back(std::make_unique<AdvPage>());
                pages.back()->number = int(pages.size()) - 1;
            }
            AdvPage& last = *pages.back();
            if (row.command != AdvRow::TEXT)
                return last.commands.push_back(Make(row));
            last.characterLabel = row.Get("Arg1");
            last.windowName = row.Get("Arg2");
            last.text = row.Need("Text");
            last.voice = row.Get("Voice");
            lastText = last.number;
            isNewPage = true;
        });
}

void AdvEngine::JumpScenario(const std::string& label) {
    const auto found = labels.find(label);
    if (found == labels.end())
        throw std::runtime_error("the scenario has no label " + label);
    JumpAt(found->second);
}

void AdvEngine::JumpAt(std::size_t number) {
    next = number;
    if (IsEndScenario())
        StartCoroutine(TellProc());
}

void AdvEngine::EndScenario() {
    StopAllCoroutines(); // also of commands that nobody waits for
}

Routine AdvEngine::TellProc() {
    isTelling = true;
    const Finally over([this] { isTelling = false; });
    for (std::size_t i = 0; (i = std::exchange(next, std::nullopt).value_or(i)) < pages.size(); i++) {
        page = pages[i].get();
        onBeginPage();
        for (std::size_t c = 0; c < page->commands.size() && !next; c++) {
            const std::shared_ptr<AdvCommand> command = page->commands[c];
            const RoutineHandle acting = StartCoroutine(command->Act(this));
            if (command->isWaitedFor)
                co_yield acting;
            while (isInterrupted)
                co_yield NextFrame;
        }
        if (page->HasText() && !next)
            co_yield TellText();
    }
}

Routine AdvEngine::TellText() {
    const std::string text = TextOf(page->text);
    backLog.push_back({++logged, page->characterLabel, text, page->voice});
    if (backLog.size() > config.backLogSize)
        backLog.pop_front();
    const auto letters = float(std::max<std::size_t>(CountUtf16Units(text), 1));
    isTapped = isDone = false;
    shownPart = 0;
    onBeginText();
    const Finally over([this] { isWaiting = false; });
    while (shownPart < 1) {
        shownPart = isTapped || isDone
                        ? 1
                        : std::min(shownPart + Clock().DeltaTime() * config.lettersPerSecond / letters, 1.0f);
        co_yield NextFrame;
    }
    isTapped = false;
    isWaiting = true;
    float rested = 0;
    while (IsInputHeld() || (!isTapped && !isDone &&
                             !(config.isAuto && rested > config.autoPause + letters * config.autoSecondsPerLetter))) {
        rested = isInterrupted ? 0 : rested + Clock().DeltaTime() * config.autoSpeed;
        co_yield NextFrame;
    }
    onTrigInput();
}

std::string AdvEngine::TextOf(const std::string& key) const {
    std::string text = language.LocalizeText(key);
    for (std::size_t start = 0; exchange && (start = text.find('<', start)) != std::string::npos; start++) {
        const std::size_t equals = text.find('=', start), end = text.find('>', start);
        if (end == std::string::npos || equals > end)
            continue;
        const std::string tag = text.substr(start + 1, equals - start - 1);
        if (tag == "localize" || tag == "language")
            text.replace(start, end + 1 - start, exchange(tag, text.substr(equals + 1, end - equals - 1)));
    }
    return text;
}

void AdvEngine::Tap() {
    isTapped = !isWaiting || !IsInputHeld();
}

std::shared_ptr<const void> AdvEngine::HoldInput() {
    return hold;
}
