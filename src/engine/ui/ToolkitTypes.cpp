#include "engine/ui/ToolkitTypes.hpp"

#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/SmoothEdges.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/movie/MoviePlayer.hpp"
#include "engine/sound/CueSource.hpp"
#include "engine/ui/RectMask.hpp"
#include "engine/ui/Shadow.hpp"
#include "engine/ui/Toolkit.hpp"

void AddToolkitTypes(TypeTable& types) {
    types.Add<Animator, AspectRatioFitter, Button, Camera, Canvas, CanvasGroup, ContentSizeFitter, CueSource,
              MoviePlayer, Dropdown, GridLayoutGroup, HorizontalLayoutGroup, Image, InputField, LayoutElement,
              MeshRenderer, RawImage, RectMask, ScrollRect, Scrollbar, Shadow, Slider, SmoothEdges, Text, Toggle,
              ToggleSet, VerticalLayoutGroup>();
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
