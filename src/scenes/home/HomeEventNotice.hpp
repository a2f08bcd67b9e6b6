#pragma once

#include "shell/widgets/TextExpansion.hpp"

#include <vector>

/// Says on a button of the home screen that an event or a campaign runs. When both do, it tells of them in turn.
class HomeEventNotice : public Component {
public:
    Maybe<GameObject> dispObject; // the notice as a whole
    Maybe<TextExpansion> dispText;
    FIELDS(dispObject, dispText)

    void Setup(bool hasEvent, bool hasCampaign);
    void Dispose() { StopAllCoroutines(); }

private:
    Routine SwitchDisp(std::vector<std::string> textIds);
};
