#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

#include <string>
#include <vector>

class MeshRenderer;

/// What a character's face shows: what the keys of its action ask for, else what it goes through. Faces are called as
/// in told scenes; the empty name is the character's own.
class Expression : public Component {
public:
    FIELDS()

    static Expression& Of(GameObject& character);

    /// For as long as a key lasts. Of several the last one counts.
    void Show(const std::string& face) { asked.push_back(face); }
    void TakeBack(const std::string& face);

    std::string felt; // where no key asks for anything

    /// Makes those of somebody who may be struck, which would come too late if they were painted then.
    void PrepareForBlows() const;

    /// The head turns as far as it takes to be seen from the side, but not while that place is behind its back.
    void TurnTo(Vector3 viewer);
    void LookAhead();

    void Awake() override;
    void LateUpdate() override;

private:
    std::vector<std::string> asked;
    std::string shown;
    std::vector<Ref<MeshRenderer>> faces; // that can change: a part can also be a face of its own
    Ref<GameObject> neck;                 // things that act have none
};
