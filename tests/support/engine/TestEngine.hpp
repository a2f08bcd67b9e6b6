#pragma once

#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"

#include <functional>
#include <string>
#include <vector>

/// An engine that runs frames when it is told to, and remembers what it logged.
class TestEngine {
public:
    explicit TestEngine(TypeTable types = {}, Content content = {});
    ~TestEngine();

    Application& GetApplication() { return application; }

    /// An object of the scene that is always there.
    GameObject& AddObject(const std::string& name) {
        return application.GetScenes().Persistent().Root().AddChild(name);
    }

    /// By scene and path, such as "Home/sceneObject/next". Throws when there is none.
    GameObject& Find(const std::string& path);

    /// What a player can read on the screen, from the back to the front, without its tags.
    std::vector<std::string> ShownTexts();
    /// Now, or as soon as what is being fetched has come.
    bool Shows(const std::string& text) {
        return RunUntil([&] { return ShowsNow(text); });
    }
    bool ShowsNow(const std::string& text);
    /// Within one of the texts.
    bool ShowsPart(const std::string& part) {
        return RunUntil([&] { return ShowsPartNow(part); });
    }
    bool ShowsPartNow(const std::string& part);

    void Run(int frames);
    void RunSeconds(double seconds);
    /// Threads, files and sockets get the time that they need. False when it does not come to that.
    bool RunUntil(const std::function<bool()>& isReached);
    const std::vector<std::string>& Log() const { return log; }

private:
    std::vector<std::string> log;
    LogSink outerSink;
    Application application;
};
