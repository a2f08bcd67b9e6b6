#pragma once

#include "engine/ui/Shadow.hpp"

namespace Korvane::Utility::UI {

/// An outline: the graphic is drawn all along a square around itself. The distance's x is the outline's width, its y
/// the step from copy to copy.
class SurroundDrawOutline : public Shadow {
public:
    void Awake() override;
    void ModifyMesh(Mesh& mesh) override;
};

}
