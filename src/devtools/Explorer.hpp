#pragma once

#include "engine/Application.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <functional>
#include <map>
#include <string>

/// Plays the game by itself: it answers what it is asked, and presses whatever can be pressed.
class Explorer {
public:
    explicit Explorer(Application& application) : application(application) {}
    virtual ~Explorer() = default;

    /// Through all that the game puts before it.
    void ReachHome();
    /// From home to whatever the buttons lead to, until each was pressed.
    void Explore();

protected:
    static constexpr double MOMENT = 1.5; // seconds in which every scene has come or gone

    /// Files, sockets and painters take real time, and there is no window that would slow the frames down.
    virtual void Run(double seconds);
    /// There is something that wasn't there before.
    virtual void OnShown() {}
    /// The last press has led somewhere. False when it has to be made once more.
    virtual bool OnPressed() { return true; }

    /// The servers have told of him, and nobody leads him by the hand.
    static bool IsPlaying();
    template <class T>
    static T* ActivePage() {
        return dynamic_cast<T*>(SceneRoot::Instance()->ActiveScene().Get());
    }
    /// To the end of a told scene, if there is one. Lessons can't be skipped.
    bool ReadStory();
    void Touch();
    /// Until the player can do something: battles are fought, stories are read.
    void Settle();
    [[noreturn]] void GiveUp() const;

    Application& application;
    std::string lastPress; // while it explores

private:
    using Buttons = std::map<std::string, std::function<void()>>;

    /// All that a player can press now. Rows of a list count as one.
    Buttons WhatCanBePressed();
    void Answer();
};
