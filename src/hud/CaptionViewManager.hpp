#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "shell/widgets/TextExpansion.hpp"

class CharacterBase;

// What actions write over the field for as long as one of their keys lasts.

/// Who this is, and what people say of him.
class CharacterNameViewManager : public SingletonComponent<CharacterNameViewManager> {
public:
    Ref<TextExpansion> statusText, nameText;
    FIELDS(statusText, nameText)

    void PlayAnimationIn(const CharacterBase& chara) const;
    static void PlayAnimationOut();
    /// It leaves by itself as soon as it has come. Nothing while it does so already.
    void PlayAnimationBoth(const CharacterBase& chara);

private:
    RoutineHandle passing;
};

/// The skill that is being used.
class TechniqueNameViewManager : public SingletonComponent<TechniqueNameViewManager> {
public:
    Ref<TextExpansion> nameText;
    FIELDS(nameText)

    void PlayAnimationIn(const CharacterBase& chara) const;
    static void PlayAnimationOut();
    /// It leaves by itself as soon as it has come. Nothing while it does so already.
    void PlayAnimationBoth(const CharacterBase& chara);

private:
    RoutineHandle passing;
};
