#include "scenes/demo/StoryDemoCutinImage.hpp"

#include "engine/text/RichText.hpp"
#include "scenes/demo/AdvGraphicObjectCharacter.hpp"

void StoryDemoCutinImage::Take(bool isPerson) {
    GetGameObject().SetActive(true);
    picture->GetGameObject().SetActive(!isPerson);
    person->GetGameObject().SetActive(isPerson);
    CutinImage().GetTransform().localScale = {1, 1, 1};
    ChangeColor({});
}

void StoryDemoCutinImage::Arrange(const AdvGraphic& graphic) {
    masterColor = ParseColor(graphic.color).value_or(Color());
    ChangeColor({});
    Transform& seen = CutinImage().GetTransform();
    seen.SetLocalPosition(graphic.imageOffset);
    if (graphic.imageSize)
        seen.SetSize(*graphic.imageSize);
}

void StoryDemoCutinImage::Show(const AdvGraphic& graphic) {
    picture->sprite = graphic.id.empty() ? "" : "demo/cutin/" + graphic.id;
    picture->SetNativeSize();
    Take(false);
}

void StoryDemoCutinImage::ShowPerson(const AdvGraphic& graphic, const AdvExpression& face, Figure* painted) {
    person->sprite = "characters/" + graphic.id;
    person->twin = painted;
    ShowFace(*person, face);
    Take(true);
}

void StoryDemoCutinImage::SetAnchorPosition(float horizontal, float vertical) {
    Transform& seen = CutinImage().GetTransform();
    seen.anchorMin = seen.anchorMax = {horizontal, vertical};
    seen.anchoredPosition = Vector2{0.5f - horizontal, 0.5f - vertical} * seen.Size();
}
