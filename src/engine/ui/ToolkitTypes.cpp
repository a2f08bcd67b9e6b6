#include "engine/ui/ToolkitTypes.hpp"

#include "engine/drawing/MeshRenderer.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/movie/MoviePlayer.hpp"
#include "engine/sound/CueSource.hpp"
#include "engine/ui/RectMask.hpp"
#include "engine/ui/Shadow.hpp"
#include "engine/ui/Toolkit.hpp"

void AddToolkitTypes(TypeTable& types) {
    types.Add<Animator>("Animator");
    types.Add<AspectRatioFitter>("AspectRatioFitter");
    types.Add<Button>("Button");
    types.Add<Camera>("Camera");
    types.Add<Canvas>("Canvas");
    types.Add<CanvasGroup>("CanvasGroup");
    types.Add<ContentSizeFitter>("ContentSizeFitter");
    types.Add<CueSource>("CueSource");
    types.Add<MoviePlayer>("MoviePlayer");
    types.Add<Dropdown>("Dropdown");
    types.Add<GridLayoutGroup>("GridLayoutGroup");
    types.Add<HorizontalLayoutGroup>("HorizontalLayoutGroup");
    types.Add<Image>("Image");
    types.Add<InputField>("InputField");
    types.Add<LayoutElement>("LayoutElement");
    types.Add<MeshRenderer>("MeshRenderer");
    types.Add<RawImage>("RawImage");
    types.Add<RectMask>("RectMask");
    types.Add<ScrollRect>("ScrollRect");
    types.Add<Scrollbar>("Scrollbar");
    types.Add<Shadow>("Shadow");
    types.Add<Slider>("Slider");
    types.Add<Text>("Text");
    types.Add<Toggle>("Toggle");
    types.Add<ToggleSet>("ToggleSet");
    types.Add<VerticalLayoutGroup>("VerticalLayoutGroup");
}

template const ObjectType& ObjectType::Of<Animator>();
template const ObjectType& ObjectType::Of<Button>();
template const ObjectType& ObjectType::Of<GameObject>();
template const ObjectType& ObjectType::Of<Image>();
template const ObjectType& ObjectType::Of<RawImage>();
template const ObjectType& ObjectType::Of<ScrollRect>();
template const ObjectType& ObjectType::Of<Slider>();
template const ObjectType& ObjectType::Of<Text>();
template const ObjectType& ObjectType::Of<Toggle>();
template const ObjectType& ObjectType::Of<Transform>();
