#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/core/ToolkitComponent.hpp"

#include <concepts>
#include <typeinfo>

class SceneFiller;

/// What the loader does with objects of one class. It keeps the loader's code out of the templates, of which each
/// screen has one for every field.
struct ObjectType {
    const std::type_info& type;
    bool isShared; // a field takes the one that stands above it, if there is one

    Object& (*add)(GameObject& object);
    void (*fill)(SceneFiller& filler, Object& target);
    Object* (*find)(const GameObject& object);
    /// False when the target is of another class. None makes the reference absent.
    bool (*refer)(void* reference, Object* target);

    /// Defined in SceneFiller.hpp.
    template <class T>
    static const ObjectType& Of();
};

// The toolkit's are compiled once, in ToolkitTypes.cpp, and not for every screen.

class Animator;
class Button;
class Image;
class RawImage;
class ScrollRect;
class Slider;
class Text;
class Toggle;

extern template const ObjectType& ObjectType::Of<Animator>();
extern template const ObjectType& ObjectType::Of<Button>();
extern template const ObjectType& ObjectType::Of<GameObject>();
extern template const ObjectType& ObjectType::Of<Image>();
extern template const ObjectType& ObjectType::Of<RawImage>();
extern template const ObjectType& ObjectType::Of<ScrollRect>();
extern template const ObjectType& ObjectType::Of<Slider>();
extern template const ObjectType& ObjectType::Of<Text>();
extern template const ObjectType& ObjectType::Of<Toggle>();
extern template const ObjectType& ObjectType::Of<Transform>();
