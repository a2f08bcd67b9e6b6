#pragma once

#include "scenes/online/HonorItem.hpp"
#include "shell/chrome/OwnProgress.hpp"
#include "shell/widgets/AnimationContller.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Both sides face each other before the battle: the eyes of whoever speaks for them, what he says, and their names.
/// Nothing else is seen until it is hidden, or the screen goes.
class BattleCutin : public Component {
public:
    struct Side {
        Ref<Image> picture;
        Ref<TextExpansion> name, message;
        Maybe<HonorItem> honor;
        FIELDS(picture, name, message, honor)
    };
    struct Speaker {
        std::int32_t phraseId; // each belongs to a character
        std::string name;
        std::int32_t honorId = -1; // the title of a player
        bool isStray = false;      // in the shape of that character
    };

    Side enemy, player;
    FIELDS(enemy, player)

    /// Until it has been read.
    Routine Play(Speaker enemySpeaker, Speaker playerSpeaker);
    void Hide() { GetGameObject().SetActive(false); }

    void OnEnable() override;
    void OnDisable() override;

private:
    static void Show(const Side& side, const Speaker& speaker);

    std::optional<OwnProgress> loading;
};
