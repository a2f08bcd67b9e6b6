#pragma once

#include <vector>

class GameObject;
class LayoutController;

/// Gives everything in layout groups its size and place, once a frame, or at once for an object that somebody wants to
/// measure now.
class Layout {
public:
    void Add(LayoutController& controller);
    void Remove(LayoutController& controller);

    void Step();

    /// What lies below gets its place anew, also what was moved meanwhile. Hidden objects can be measured too.
    static void Rebuild(GameObject& object);

private:
    struct Turn {
        LayoutController* controller;
        int place;
    };

    static void Sort(std::vector<Turn>& turns);
    static void Apply(const std::vector<Turn>& turns);

    std::vector<Turn> turns;
};
