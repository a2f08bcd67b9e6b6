#pragma once

#include "shell/widgets/AnimationContller.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The first of both sides face each other before the battle: their eyes, their names, and what they have to say.
class BattleCutin : public Component {
public:
    struct Side {
        Ref<Image> picture;
        Ref<TextExpansion> name, message;
        FIELDS(picture, name, message)
    };
    struct Speaker {
        std::int32_t characterId, phraseId; // -1: says nothing
        std::string name;
    };

    Side enemy, player;
    FIELDS(enemy, player)

    /// Until it has been read.
    Routine Play(Speaker enemySpeaker, Speaker playerSpeaker);
    void Hide() { GetGameObject().SetActive(false); }

private:
    static void Show(const Side& side, const Speaker& speaker);
};
