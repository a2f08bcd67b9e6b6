#pragma once

#include "engine/scenario/AdvEngine.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <memory>

class AdvSounds;

/// What somebody has said. With a voice it can be heard again.
class StoryDemoBackLog : public IconBase {
public:
    Ref<TextExpansion> nameText, logText;
    Ref<ButtonExpansion> voiceButton;
    Ref<Image> soundIcon;
    FIELDS_OF(IconBase, nameText, logText, voiceButton, soundIcon)

    int entryId = 0;
};

/// All that was said in a scene, the newest at the end.
class StoryDemoBackLogManager : public Component {
public:
    Ref<AdvSounds> sounds;
    Ref<IconScrollList> backLogScrollList;
    FIELDS(sounds, backLogScrollList)

    void Awake() override;
    void Update() override;
    void Open(const std::deque<AdvBackLog>& log);
    /// A voice that plays goes on.
    void Close();
    bool IsBackLog() const { return GetGameObject().Active(); }
    /// Nothing happens while that very one plays.
    void PlayVoice(const AdvBackLog& entry);

private:
    int playingId = 0; // of the entry whose voice plays
};
