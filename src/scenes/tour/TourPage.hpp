#pragma once

#include "engine/format/Format.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A page of the tour through widgets and dialogs, which lasts until the title screen exists. It tells what it notices.
class TourPage : public SceneBase {
public:
    static constexpr const char* MENU_TAG = "Tour";

    Maybe<TextExpansion> said;
    FIELDS_OF(SceneBase, said)
    OPERATIONS(OnOpen)

    void SetUpScene() override;
    void OnOpen(const std::string& tag);

protected:
    void Say(const std::string& textId, const std::vector<FormatValue>& arguments = {});
};
