#include "engine/sound/CueSource.hpp"

#include "engine/Application.hpp"

#include <algorithm>

namespace {

Sound& TheSound() {
    return Application::Current().GetSound();
}

}

PlaybackId CueSource::Play(const std::string& cueSheetName, int cueId, std::int64_t startMilliseconds) {
    std::erase_if(playing, [](PlaybackId id) { return TheSound().Status(id) == PlaybackStatus::Removed; });
    const PlaybackId started = TheSound().Start(cueSheetName, cueId, settings, startMilliseconds);
    if (started != Sound::NO_PLAYBACK)
        playing.push_back(started);
    return started;
}

void CueSource::UpdateAll() {
    for (const PlaybackId id : playing)
        TheSound().Update(id, settings);
}

void CueSource::PauseAll(bool isPaused) {
    for (const PlaybackId id : playing)
        TheSound().Pause(id, isPaused);
}

bool CueSource::IsPlaying() const {
    return std::ranges::any_of(playing, [](PlaybackId id) { return TheSound().Status(id) != PlaybackStatus::Removed; });
}

void CueSource::OnDestroy() {
    for (const PlaybackId id : playing)
        TheSound().Stop(id, StopMode::WithRelease); // nobody could stop it after this
}
