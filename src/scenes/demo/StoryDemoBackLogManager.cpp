#include "scenes/demo/StoryDemoBackLogManager.hpp"

#include "data/texts/Inks.hpp"
#include "scenes/demo/AdvExtraPageController.hpp"
#include "scenes/demo/AdvSounds.hpp"

void StoryDemoBackLogManager::Awake() {
    GetGameObject().SetActive(false);
}

void StoryDemoBackLogManager::Open(const std::deque<AdvBackLog>& log) {
    GetGameObject().SetActive(true);
    const auto show = [this](StoryDemoBackLog& row, const AdvBackLog& entry) {
        row.nameText->SetText(AdvExtraPageController::NameOf(entry.characterLabel));
        row.logText->SetText(entry.text);
        row.voiceButton->GetGameObject().SetActive(!entry.voice.empty());
        row.voiceButton->AddOnClickEvent(Bound(this, [this, entry] { PlayVoice(entry); }));
        row.entryId = entry.id;
    };
    backLogScrollList->Show<StoryDemoBackLog>(std::vector(log.rbegin(), log.rend()), show);
}

void StoryDemoBackLogManager::Close() {
    playingId = 0;
    GetGameObject().SetActive(false);
}

void StoryDemoBackLogManager::PlayVoice(const AdvBackLog& entry) {
    if (playingId == entry.id)
        return;
    playingId = entry.id;
    sounds->PlayVoice(entry.characterLabel, entry.voice);
}

/// Rows come and go as the list scrolls, so each frame tells all of them.
void StoryDemoBackLogManager::Update() {
    if (playingId != 0 && !sounds->IsGroupPlaying(AdvSounds::VOICE))
        playingId = 0;
    for (const Ref<IconBase>& icon : backLogScrollList->IconBaseList())
        if (auto* const row = dynamic_cast<StoryDemoBackLog*>(icon.Get()))
            row->soundIcon->color = playingId != 0 && row->entryId == playingId ? Inks::RED : Inks::INK;
}
