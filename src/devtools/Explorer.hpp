#pragma once

#include "devtools/WayFinder.hpp"
#include "engine/Application.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <functional>
#include <map>
#include <string>

/// Plays the game by itself: it answers what it is asked, and presses whatever can be pressed.
class Explorer {
public:
    explicit Explorer(Application& application) : application(application) {}
    virtual ~Explorer() = default;

    /// From wherever he is, through all that the game puts before him.
    void ReachHome();
    /// From a screen to whatever the buttons lead to, until each was pressed.
    void Explore(const std::string& start);
    /// As the app does after an error. The servers may have something to tell first.
    void StartAgain();

protected:
    static constexpr double MOMENT = 1.5; // seconds in which every scene has come or gone
    static constexpr double FRAME_SECONDS = 1 / 60.0;

    void Run(double seconds);
    /// A frame. Files, sockets and painters take real time, and there is no window that would slow it down.
    virtual void Step();
    /// With the scene that is shown, so that the next button may be pressed.
    virtual bool IsDone() const { return true; }
    /// The last press has led somewhere. False when it has to be made once more.
    virtual bool OnPressed() { return true; }

    /// The servers have told of him, and nobody leads him by the hand.
    static bool IsPlaying();
    template <class T>
    static T* ActivePage() {
        return dynamic_cast<T*>(ActiveScene().Get());
    }
    /// To the end of a told scene, if there is one. Lessons can't be skipped.
    bool ReadStory();
    /// What leads on: the last button of a dialog, or a touch.
    void Answer();
    /// Until the player can do something: battles are fought, stories are read.
    void Settle();
    void WaitFor(const std::string& tag);
    /// All that it has explored.
    void Forget() { ways = {}; }
    template <class Page>
    Page& GoTo() {
        TapTo(Page::TAG);
        WaitFor(Page::TAG);
        Settle();
        return *ActivePage<Page>();
    }
    [[noreturn]] void GiveUp() const;

    Application& application;
    std::string lastPress; // while it explores

private:
    using Buttons = std::map<std::string, std::function<void()>>;

    /// All that a player can press now. Rows of a list count as one.
    Buttons WhatCanBePressed();
    static std::string Place(const std::string& before, const std::string& press);
    void GoHome();
    void Touch();

    WayFinder ways;
    std::string home;        // where the exploration begins
    bool isStarting = false; // the game, and isn't home yet
    Ref<SceneBase> answered;
    std::size_t tries = 0; // to answer it
};
