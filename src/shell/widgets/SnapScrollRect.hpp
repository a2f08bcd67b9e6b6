#pragma once

#include "shell/widgets/InfiniteScroll.hpp"

/// A scroll view that comes to rest with an item of its endless row in the middle.
class SnapScrollRect : public ScrollRect {
public:
    FIELDS_OF(ScrollRect)
    OPERATIONS(OnClickLeft, OnClickRight)

    Callback endScrollEvent; // it rests again, after a drag or a move

    void Awake() override;
    void Update() override;
    void LateUpdate() override;
    void OnBeginDrag(const PointerEvent& event) override;

    // Ignored while it runs, and for a moment after the last one
    void OnClickLeft() { MoveBy(1); }
    void OnClickRight() { MoveBy(-1); }
    /// By whole items; at once when a tab was switched.
    void Move(float difference, bool isSwitchTab = false);
    void SetIndex(int index);
    /// Puts everything back to its start.
    void Initialized();

    const Ref<InfiniteScroll>& GetInfinityScroll() const { return infinityScroll; }

private:
    bool MayMove() const;
    void MoveBy(int items);
    /// Towards the item that it belongs to.
    void Snap(float seconds);

    Ref<InfiniteScroll> infinityScroll;
    float target = 0;        // the position of rest
    bool isSettling = false; // towards the target, no longer by its own speed
    bool isMove = false;     // the end is still to be told
    float renda = 0;         // seconds until the next move
};
