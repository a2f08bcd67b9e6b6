/*
 * Puts random presses, moves, releases and cancellations on a changing tree of areas and checks
 * that whatever began has ended. Areas carry a Ledger that counts events, and a click on one calls
 * Change, so the tree is also altered in the middle of event delivery. After a round of sixty
 * steps the touches are cancelled, a few frames run, and each ledger found under the canvas must
 * add up to zero.
 */
#include "TouchFixture.hpp"
#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"

#include <algorithm>
#include <random>

namespace {

/// Counts what has begun and not ended yet.
class Ledger : public Component,
               public PointerEnterHandler,
               public PointerExitHandler,
               public PointerDownHandler,
               public PointerUpHandler,
               public PointerClickHandler,
               public DragHandler {
public:
    int over = 0, presses = 0, drags = 0;
    // Has to be set before a click can arrive, since calling an empty std::function throws;
    // AddSomething sets it at once.
    std::function<void()> onClick;

    void OnPointerEnter(const PointerEvent&) override { over++; }
    // Stopping at zero keeps a surplus exit from cancelling out a later enter that never ends.
    void OnPointerExit(const PointerEvent&) override { over = std::max(over - 1, 0); }
    void OnPointerDown(const PointerEvent&) override { presses++; }
    void OnPointerUp(const PointerEvent&) override { presses = std::max(presses - 1, 0); }
    void OnPointerClick(const PointerEvent&) override { onClick(); }
    void OnBeginDrag(const PointerEvent&) override { drags++; }
    void OnDrag(const PointerEvent&) override { EXPECT_EQ(drags, 1) << "one finger at a time, from begin to end"; }
    void OnEndDrag(const PointerEvent&) override { drags--; }
};

/// Areas in areas and in lists, under three fingers, while they are hidden, switched off and destroyed.
class RandomTouchTest : public TouchFixture {
protected:
    // Gives 0 to limit - 1, so limit must be above zero. random has its default seed, which makes
    // each run draw the same numbers.
    int Below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }
    Vector2 AnyPlace() {
        return Vector2{300, 700} + Vector2{static_cast<float>(Below(480)), static_cast<float>(Below(520))};
    }

    // Walks down from the canvas, going one level deeper with a chance of two in three. The canvas
    // itself comes back only when it has no children, and Change then adds to it instead of
    // destroying it.
    GameObject& AnyObject() {
        GameObject* object = &canvas;
        while (!object->Children().empty() && (object == &canvas || Below(3) > 0))
            object =
                object->Children()[static_cast<std::size_t>(Below(static_cast<int>(object->Children().size())))].get();
        return *object;
    }

    void AddSomething() {
        const float size = static_cast<float>(100 + Below(300));
        GameObject& parent = AnyObject();
        GameObject& area = AddArea(parent.IsDestroyed() ? canvas : parent, "area", {size, size});
        area.GetTransform().anchoredPosition =
            Vector2{static_cast<float>(Below(200) - 100), static_cast<float>(Below(200) - 100)};
        area.Add<Ledger>().onClick = [this] { Change(); };
        if (Below(3) == 0)
            area.Add<ScrollRect>().content = &AddArea(area, "content", {size, 3 * size}).GetTransform();
    }

    void Change() {
        GameObject& object = AnyObject();
        if (object.IsDestroyed())
            return;
        if (&object == &canvas || Below(3) == 0)
            return AddSomething();
        Objects& objects = engine.GetApplication().GetObjects();
        switch (Below(5)) {
        case 0:
            return objects.Destroy(object);
        case 1:
            return objects.DestroyImmediate(object);
        case 2:
            return object.Components().back()->SetEnabled(!object.Components().back()->Enabled());
        default:
            return object.SetActive(!object.Active());
        }
    }

    void Touch() {
        Touches& touches = engine.GetApplication().GetDevice().touches;
        const int fingerId = Below(3);
        // Five in eight are moves. Nothing asks whether the finger is down, so moves and releases
        // without a press occur too.
        switch (Below(8)) {
        case 0:
            return touches.Press(fingerId, AnyPlace());
        case 1:
            return touches.Release(fingerId);
        case 2:
            return Below(10) == 0 ? touches.CancelAll() : void();
        default:
            return touches.Move(fingerId, AnyPlace());
        }
    }

    std::mt19937 random;
};

TEST_F(RandomTouchTest, WhateverHappensUnderTheFingersAllThatBeganEnds) {
    for (int round = 0; round < 100; round++) {
        for (int step = 0; step < 60; step++) {
            Below(4) == 0 ? Change() : Touch();
            // Leaving out the frame half the time lets several touches and changes meet in one.
            if (Below(2) == 0)
                engine.Run(1);
        }
        engine.GetApplication().GetDevice().touches.CancelAll();
        engine.Run(4);
        // The tree is kept from round to round, so later rounds start from what earlier ones left.
        for (const Ledger* ledger : canvas.GetInChildren<Ledger>(true))
            ASSERT_EQ(ledger->over + ledger->presses + ledger->drags, 0) << "in round " << round;
        ASSERT_TRUE(engine.Log().empty()) << engine.Log().front();
    }
}

}
