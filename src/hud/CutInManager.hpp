#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "hud/HudPopup.hpp"

#include <vector>

class CutInView : public HudPopup {
public:
    Ref<Image> characterIcon;
    FIELDS_OF(HudPopup, characterIcon)
};

/// Shows who helps from outside, before it is told what that did.
class CutInManager : public SingletonComponent<CutInManager> {
public:
    Ref<CutInView> playerCutInView, enemyCutInView;
    FIELDS(playerCutInView, enemyCutInView)

    /// By the place in the team, from 3 on. Nobody is asked for twice before they are shown.
    void EnqueueCutInRequest(bool targetLocalTeam, int characterIndexInTeam);
    /// All who were asked for, one after the other. Battles without an interface show nobody.
    static Routine PlayCutIns();

private:
    Routine PlayCutIn();

    struct CutInRequest {
        bool targetLocalTeam;
        int characterIndexInTeam;
        bool operator==(const CutInRequest&) const = default;
    };

    std::vector<CutInRequest> requests;
};
