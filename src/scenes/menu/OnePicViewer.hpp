#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Large pictures of characters, one after the other in a circle.
class OnePicViewer : public SceneBase {
public:
    static constexpr const char* TAG = "OnePicViewer";

    std::vector<std::int32_t> ids; // of the characters; none: of all that players can own
    Ref<GameObject> picture;       // where they are shown
    Ref<TextExpansion> nameText;
    FIELDS_OF(SceneBase, ids, picture, nameText)
    OPERATIONS(OnClickLeft, OnClickRight)

    Routine Load() override;
    void Dispose() override;
    void OnClickLeft() { Turn(ids.size() - 1); }
    void OnClickRight() { Turn(1); }

private:
    void Turn(std::size_t steps);
    void UpdateOnePic();

    std::size_t index = 0;
    Ref<Image> shown;
};
