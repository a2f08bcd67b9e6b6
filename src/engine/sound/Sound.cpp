#include "engine/sound/Sound.hpp"

#include "engine/core/Log.hpp"
#include "engine/files/Content.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/records/FileRecords.hpp"

#include <algorithm>
#include <cmath>
#include <filesystem>

namespace {

constexpr int MOMENTS_A_MILLISECOND = MIX_RATE / 1000;
constexpr const char* BUSES = "sound/buses.json"; // the effects of the buses
constexpr const char* INSTRUMENTS = "sound/instruments.json";

}

Sound::Sound(const Content& content) : content(content) {
    if (content.Has(BUSES))
        for (const Echo::Settings& settings : FromFile<std::vector<Echo::Settings>>(content, BUSES))
            mixer.SetEcho(settings);
    if (content.Has(INSTRUMENTS))
        instruments = FromFile<Instruments>(content, INSTRUMENTS);
}

void Sound::OpenDevice() {
    Guard("Sound::OpenDevice", [this] { device.emplace(mixer); });
    heard.clear();
}

std::string Sound::ReadFile(const std::string& path) const {
    if (!std::filesystem::path(path).is_absolute())
        return content.Read("sound/" + path);
    if (std::optional<std::string> bytes = ReadFromDisk(path))
        return std::move(*bytes);
    throw std::runtime_error("no sound file " + path);
}

std::shared_ptr<const CueSheet> Sound::FindCueSheet(const std::string& name) const {
    const auto sheet = sheets.find(name);
    return sheet == sheets.end() ? nullptr : sheet->second;
}

void Sound::AddCueSheet(const std::string& name, const std::string& path, const std::string& bankPath) {
    Guard("cue sheet " + name, [&] { AddCueSheet(name, ReadCueSheet(path, bankPath)); });
}

std::shared_ptr<CueSheet> Sound::ReadCueSheet(const std::string& path, const std::string& bankPath) const {
    return std::make_shared<CueSheet>(ReadFile(path), bankPath.empty() ? "" : ReadFile(bankPath), instruments);
}

void Sound::RemoveCueSheet(const std::string& name) {
    for (const auto& [id, playback] : playbacks)
        if (playback.cueSheetName == name)
            Stop(id, StopMode::WithRelease);
    sheets.erase(name);
}

void Sound::ForgetWaves(const std::string& name) {
    if (const auto sheet = sheets.find(name); sheet != sheets.end())
        sheet->second->ForgetWaves();
}

std::map<int, std::string> Sound::CuesOf(const std::string& name) const {
    std::map<int, std::string> cues;
    if (const auto sheet = sheets.find(name); sheet != sheets.end())
        for (const Cue& cue : sheet->second->All())
            cues.emplace(cue.id, cue.name);
    return cues;
}

void Sound::SetCategoryVolume(const std::string& category, float volume) {
    categoryVolumes[category] = volume;
    for (const auto& [id, playback] : playbacks)
        if (playback.cue->category == category)
            ApplyLevel(id, playback);
}

float Sound::CategoryVolume(const std::string& category) const {
    const auto volume = categoryVolumes.find(category);
    return volume == categoryVolumes.end() ? 1 : volume->second;
}

void Sound::Mute(const std::string& category, bool isMuted) {
    if (isMuted)
        muted.insert(category);
    else
        muted.erase(category);
    SetCategoryVolume(category, CategoryVolume(category));
}

VoiceLevel Sound::LevelOf(const Playback& playback) const {
    const std::string& category = playback.cue->category;
    const bool isMuted = muted.contains(category);
    const float volume = isMuted ? 0 : CategoryVolume(category);
    return {playback.level.left * volume, playback.level.right * volume, playback.level.sends, isMuted};
}

void Sound::ApplyLevel(PlaybackId id, const Playback& playback) {
    mixer.Change(id, [level = LevelOf(playback)](Voice& voice) { voice.level = level; });
}

PlaybackId Sound::Start(const std::string& cueSheetName, int cueId, const PlaySettings& settings,
                        std::int64_t startMilliseconds) {
    const auto found = sheets.find(cueSheetName);
    if (found == sheets.end())
        return NO_PLAYBACK;
    CueSheet& sheet = *found->second;
    const Cue* const cue = sheet.Find(cueId);
    if (!cue) {
        Log("Sound", "no cue " + std::to_string(cueId) + " in " + cueSheetName);
        return NO_PLAYBACK;
    }
    std::vector<VoiceBlock> blocks;
    if (!Guard("cue " + cue->name, [&] { blocks = sheet.BlocksOf(*cue, settings, startMilliseconds > 0); }))
        return NO_PLAYBACK;

    const Playback playback{cueSheetName, found->second, cue, sheet.LevelOf(*cue, settings)};
    mixer.Start(++lastId, Voice(std::move(blocks), LevelOf(playback), startMilliseconds * MOMENTS_A_MILLISECOND));
    playbacks.emplace(lastId, playback);
    return lastId;
}

void Sound::Update(PlaybackId id, const PlaySettings& settings) {
    if (const auto found = playbacks.find(id); found != playbacks.end()) {
        Playback& playback = found->second;
        playback.level = playback.sheet->LevelOf(*playback.cue, settings);
        ApplyLevel(id, playback);
    }
}

void Sound::Stop(PlaybackId id, StopMode mode) {
    const auto playback = playbacks.find(id);
    if (playback == playbacks.end())
        return;
    const auto release = mode == StopMode::Immediately ? 0 : std::lround(playback->second.cue->release * MIX_RATE);
    mixer.Change(id, [release](Voice& voice) { voice.Release(release); });
}

void Sound::Pause(PlaybackId id, bool isPaused) {
    mixer.Change(id, [isPaused](Voice& voice) { voice.isPaused = isPaused; });
}

void Sound::SetNextBlock(PlaybackId id, int block) {
    mixer.Change(id, [block](Voice& voice) { voice.SetNextBlock(block); });
}

PlaybackStatus Sound::Status(PlaybackId id) const {
    return mixer.Find(id) ? PlaybackStatus::Playing : PlaybackStatus::Removed;
}

std::int64_t Sound::Position(PlaybackId id) const {
    const auto state = mixer.Find(id);
    return state ? state->position / MOMENTS_A_MILLISECOND : -1;
}

std::vector<SoundingCue> Sound::Sounding() const {
    std::vector<SoundingCue> sounding;
    for (const auto& [id, playback] : playbacks)
        if (const auto state = mixer.Find(id))
            sounding.push_back({id, playback.cueSheetName, playback.cue->id, state->position / MOMENTS_A_MILLISECOND,
                                state->block, state->loudness, state->peak, state->isPaused});
    return sounding;
}

void Sound::Step(double seconds) {
    if (!device) {
        unheard += seconds * MIX_RATE;
        heard.resize(static_cast<std::size_t>(std::max(std::lround(unheard), 0L)));
        unheard -= static_cast<double>(heard.size());
        const bool sounds = !mixer.IsSilent();
        if (sounds || sounded) // silence that follows silence is there already
            mixer.Mix(heard);
        sounded = sounds;
    }
    mixer.FreeSilent();
    std::erase_if(playbacks, [this](const auto& entry) { return !mixer.Find(entry.first); });
}
