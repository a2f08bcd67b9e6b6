#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A small screen with buttons, to walk through what there is until the title screen exists. Its scene file says where
/// they lead.
class TourScreen : public SceneBase {
public:
    Ref<TextExpansion> title;
    Ref<ButtonExpansion> next;
    Ref<ButtonExpansion> ask;
    std::string nextTag;
    FIELDS_OF(SceneBase, title, next, ask, nextTag)
    OPERATIONS(OnNext, OnAsk)

    void SetUpScene() override;
    void OnNext();

    /// Opens a dialog that leads on too.
    void OnAsk();
};
