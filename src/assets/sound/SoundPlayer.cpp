#include "assets/sound/SoundPlayer.hpp"

#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"

#include <algorithm>
#include <utility>

namespace {

constexpr float CLEAN_UP_INTERVAL = 5;

Sound& TheSound() {
    return Application::Current().GetSound();
}

StopMode ModeOf(bool immediately) {
    return immediately ? StopMode::Immediately : StopMode::WithRelease;
}

}

bool SoundPlayer::Playback::IsPlaying() const {
    return TheSound().Status(atomExPlayback) != PlaybackStatus::Removed;
}

void SoundPlayer::Playback::Play(std::string newSheetName, int newCueId, bool newIsVoice, std::uint32_t newCustomId,
                                 std::int64_t startPosition) {
    const Ref<CueSource>& source = playerRef->Player();
    if (!source)
        return;
    source->settings.panType = PanType::Pan3D;
    if (newSheetName.empty() || !TheSound().HasCueSheet(newSheetName))
        return;
    if (newCueId >= 0 && newIsVoice)
        playerRef->StopSound([](const Playback& other) { return other.isVoice; }, true);

    source->settings.soundRenderer = SoundRenderer::Asr;
    atomExPlayback = source->Play(newSheetName, newCueId, startPosition);
    cueSheetName = std::move(newSheetName);
    cueId = newCueId;
    isVoice = newIsVoice;
    customId = newCustomId;
    stoppedPos = -1;
}

void SoundPlayer::Playback::Stop(bool immediately) {
    TheSound().Stop(atomExPlayback, ModeOf(immediately));
    stoppedPos = -1; // else a paused sound would keep its slot, and a later resume would start it again
    TryClear();
}

void SoundPlayer::Playback::Pause(bool immediately) {
    if (stoppedPos < 0) // paused twice, it goes on from where it was first
        stoppedPos = TheSound().Position(atomExPlayback);
    TheSound().Stop(atomExPlayback, ModeOf(immediately));
}

void SoundPlayer::Playback::Resume() {
    if (stoppedPos >= 0)
        Play(cueSheetName, cueId, isVoice, customId, stoppedPos);
}

void SoundPlayer::Playback::TryClear() {
    if (stoppedPos >= 0 || IsPlaying())
        return;
    cueSheetName.clear();
    cueId = -1;
    isVoice = false;
    customId = NO_CUSTOM_ID;
}

void SoundPlayer::MadeUp() {
    if (!GetGameObject().Get<CueSource>())
        GetGameObject().Add<CueSource>();
}

void SoundPlayer::Awake() {
    if (!cueSource)
        cueSource = GetGameObject().Get<CueSource>();
}

void SoundPlayer::Start() {
    playbacks.assign(playbackListSize, Playback(*this));
    StartCoroutine(HandleCleanUp());
}

Routine SoundPlayer::HandleCleanUp() {
    while (true) {
        for (Playback& playback : playbacks)
            playback.TryClear();
        co_yield Seconds{CLEAN_UP_INTERVAL};
    }
}

void SoundPlayer::ProcessApplicationPause(bool isPause) {
    if (isPause)
        PauseSound();
    else
        ResumeSound();
}

const SoundPlayer::Playback* SoundPlayer::At(int playbackIndex) const {
    const auto index = static_cast<std::size_t>(playbackIndex); // a negative one becomes too large
    return index < playbacks.size() ? &playbacks[index] : nullptr;
}

SoundPlayer::Playback* SoundPlayer::At(int playbackIndex) {
    return const_cast<Playback*>(std::as_const(*this).At(playbackIndex));
}

int SoundPlayer::PlaySound(const std::string& cueSheetName, int cueId, bool isVoice, std::uint32_t customId,
                           [[maybe_unused]] bool androidUseLowLatencyVoicePool) {
    const auto slot = std::ranges::find_if(playbacks, &Playback::IsFree);
    if (slot == playbacks.end())
        return -1;
    slot->Play(cueSheetName, cueId, isVoice, customId, 0);
    return static_cast<int>(slot - playbacks.begin());
}

int SoundPlayer::PlaySystemSound(int cueId, std::uint32_t customId) {
    return PlaySound(SysCueSheetName, cueId, false, customId, true);
}

void SoundPlayer::SetNextBlockIndex(int playbackIndex, int nextBlockIndex) {
    if (const Playback* playback = At(playbackIndex))
        TheSound().SetNextBlock(playback->atomExPlayback, nextBlockIndex);
}

void SoundPlayer::UpdateSoundByPlaybackIndex(int playbackIndex) {
    if (const Playback* playback = At(playbackIndex); playback && cueSource)
        TheSound().Update(playback->atomExPlayback, cueSource->settings);
}

void SoundPlayer::StopSound(int playbackIndex, bool immediately) {
    if (Playback* playback = At(playbackIndex))
        playback->Stop(immediately);
}

void SoundPlayer::StopSound(const Predicate& predicate, bool immediately) {
    for (Playback* playback : FindPlayback(predicate))
        playback->Stop(immediately);
}

void SoundPlayer::StopSoundByCueId(int cueId, bool immediately) {
    StopSound([cueId](const Playback& playback) { return playback.cueId == cueId; }, immediately);
}

void SoundPlayer::StopSoundByCustomId(std::uint32_t customId, bool immediately) {
    StopSound([customId](const Playback& playback) { return playback.customId == customId; }, immediately);
}

void SoundPlayer::StopSoundByCueSheetName(const std::string& cueSheetName, bool immediately) {
    StopSound([&cueSheetName](const Playback& playback) { return playback.cueSheetName == cueSheetName; }, immediately);
}

void SoundPlayer::StopSoundAll(bool immediately) {
    StopSound([](const Playback&) { return true; }, immediately);
}

void SoundPlayer::PauseSound() {
    if (cueSource)
        cueSource->PauseAll(true);
}

void SoundPlayer::ResumeSound() {
    if (cueSource)
        cueSource->PauseAll(false);
}

void SoundPlayer::PauseSound(int playbackIndex, bool immediately) {
    if (Playback* playback = At(playbackIndex))
        playback->Pause(immediately);
}

void SoundPlayer::PauseSound(const Predicate& predicate, bool immediately) {
    for (Playback* playback : FindPlayback(predicate))
        playback->Pause(immediately);
}

void SoundPlayer::ResumeSound(int playbackIndex) {
    if (Playback* playback = At(playbackIndex))
        playback->Resume();
}

void SoundPlayer::ResumeSound(const Predicate& predicate) {
    for (Playback* playback : FindPlayback(predicate))
        playback->Resume();
}

PlaybackId SoundPlayer::PlaybackAt(int playbackIndex) const {
    const Playback* const playback = At(playbackIndex);
    return playback ? playback->atomExPlayback : Sound::NO_PLAYBACK;
}

bool SoundPlayer::IsPlaying(int playbackIndex) const {
    const Playback* const playback = At(playbackIndex);
    return playback && playback->IsPlaying();
}

bool SoundPlayer::IsPlaying(const std::string& cueSheetName) const {
    return std::ranges::any_of(playbacks, [&cueSheetName](const Playback& playback) {
        return playback.cueSheetName == cueSheetName && playback.IsPlaying();
    });
}

bool SoundPlayer::IsPlayingAnything() const {
    return std::ranges::any_of(playbacks, &Playback::IsPlaying);
}

std::vector<SoundPlayer::Playback*> SoundPlayer::FindPlayback(const Predicate& predicate) {
    std::vector<Playback*> found;
    for (Playback& playback : playbacks)
        if (predicate && predicate(playback))
            found.push_back(&playback);
    return found;
}

std::vector<SoundPlayer::Playback*> SoundPlayer::FindPlayback(PlaybackId atomExPlaybackId) {
    return FindPlayback([id = atomExPlaybackId](const Playback& playback) { return playback.atomExPlayback == id; });
}
