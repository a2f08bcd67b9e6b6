#pragma once

#include "engine/ui/Shadow.hpp"

/// An outline of copies that stand in a square ring around the graphic. The distance tells the ring's radius and the
/// step between copies.
class SurroundDrawOutline : public Shadow {
public:
    FIELDS_OF(Shadow)

    void Awake() override;
    void ModifyMesh(Mesh& mesh) override;
};
