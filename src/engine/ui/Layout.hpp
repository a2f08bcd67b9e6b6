#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/ui/LayoutSource.hpp"

#include <vector>

class LayoutController;

/// Gives everything in layout groups its size and place, once a frame, or at once for an object that somebody wants to
/// measure now.
class Layout {
public:
    void Add(LayoutController& controller);
    void Remove(LayoutController& controller);

    void Step();
    void Rebuild(GameObject& object);

private:
    static void Apply(const std::vector<LayoutController*>& sorted);

    std::vector<LayoutController*> controllers; // in the order of their turns
    bool isSorted = true;
};
