/*
 * Gives the touch tests a running engine, a canvas, a finger and a handler that records its
 * events. Each event adds one word to story, so a single string comparison checks both which
 * events came and in what order.
 */
#pragma once

#include "engine/ui/Toolkit.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

/// Writes down what it is told.
class Witness : public Component,
                public PointerEnterHandler,
                public PointerExitHandler,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerClickHandler {
public:
    std::string story;

    void OnPointerEnter(const PointerEvent&) override { story += "enter "; }
    void OnPointerExit(const PointerEvent&) override { story += "exit "; }
    void OnPointerDown(const PointerEvent&) override { story += "down "; }
    void OnPointerUp(const PointerEvent&) override { story += "up "; }
    void OnPointerClick(const PointerEvent&) override { story += "click "; }
};

/// A canvas that fills the screen of 1080 by 1920, and a finger.
class TouchFixture : public testing::Test {
protected:
    /// In the middle of its parent.
    static GameObject& AddArea(GameObject& parent, const std::string& name, Vector2 size) {
        GameObject& area = parent.AddChild(name);
        area.GetTransform().sizeDelta = size;
        // The Image gives touches something to hit; handlers are added by the tests.
        area.Add<Image>();
        return area;
    }

    // finger and canvas are made from engine, so it has to stay declared before them.
    TestEngine engine;
    Finger finger{engine};
    GameObject& canvas = engine.AddObject("canvas");
    Canvas& layer = canvas.Add<Canvas>();
};
