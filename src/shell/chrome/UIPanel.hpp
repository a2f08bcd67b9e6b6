#pragma once

#include "engine/ui/Toolkit.hpp"

/// A part of the general interface that lies over all scenes, and is shown or not.
class UIPanel : public Component {
public:
    Ref<GameObject> panelObject;
    FIELDS(panelObject)

    void MadeUp();
    void Start() override { SetDisplay(false); }
    bool Display() const { return panelObject->Active(); }
    void SetDisplay(bool value) { panelObject->SetActive(value); }
};
