#pragma once

#include "assets/holders/PictureHolder.hpp"
#include "assets/holders/StoryDemoHolder.hpp"
#include "assets/holders/TutorialHolder.hpp"
#include "engine/core/SingletonComponent.hpp"

/// The pictures on which a character stands alone.
class CharacterOnePicHolder : public PictureHolder {
public:
    void AddSprite(std::int32_t characterId, Callback onFinish) {
        AddPicture(NameOf(characterId), std::move(onFinish));
    }
    /// As images name it; empty when it isn't held.
    std::string GetSprite(std::int32_t characterId) const { return GetPicture(NameOf(characterId)); }

private:
    static std::string NameOf(std::int32_t characterId) {
        return Format("character/onepic/sprite/{0:D4}", {characterId});
    }
};

/// The plates under the titles of players.
class HonorHolder : public PictureHolder {
public:
    void AddFrame(std::int32_t frameId, Callback onFinish) { AddPicture(NameOf(frameId), std::move(onFinish)); }
    std::string GetFrame(std::int32_t frameId) const { return GetPicture(NameOf(frameId)); }

private:
    static std::string NameOf(std::int32_t frameId) {
        return Format("ui/texture/menu/degframe/degframe_{0:D4}", {frameId});
    }
};

/// The holders that only a screen or two use. Those that many do are in `AssetHolderRoot`, which clears these, too.
class ScreenHolders : public SingletonComponent<ScreenHolders> {
public:
    Ref<CharacterOnePicHolder> onePicHolder;
    Ref<HonorHolder> honorHolder;
    Ref<StoryDemoHolder> storyDemoHolder;
    Ref<TutorialHolder> tutorialHolder;
    FIELDS(onePicHolder, honorHolder, storyDemoHolder, tutorialHolder)
};
