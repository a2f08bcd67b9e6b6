#include "engine/sound/CueSheet.hpp"

#include "engine/records/Records.hpp"

#include <algorithm>
#include <cmath>
#include <stdexcept>

CueSheet::CueSheet(const std::string& file, std::string bank, const Instruments& instruments)
    : instruments(instruments) {
    const std::size_t textEnd = std::min(file.find('\0'), file.size());
    text = FromJsonText<Text>(std::string_view(file).substr(0, textEnd));
    for (Cue& cue : text.cues)
        if (!cue.wave.empty())
            cue.blocks = {{.tracks = {{.wave = cue.wave}}}};
    if (bank.empty() && textEnd < file.size())
        bank = file.substr(textEnd + 1);
    if (!bank.empty())
        recordings.emplace(std::move(bank));
}

const Cue* CueSheet::Find(int cueId) const {
    const auto cue = std::ranges::find(text.cues, cueId, &Cue::id);
    return cue == text.cues.end() ? nullptr : &*cue;
}

bool CueSheet::IsChosen(const CueTrack& track, const PlaySettings& settings) const {
    for (const auto* labels : {&settings.selectors, &text.selectors})
        if (const auto chosen = labels->find(track.selector); chosen != labels->end())
            return chosen->second == track.label;
    return track.selector.empty();
}

std::vector<VoiceBlock> CueSheet::BlocksOf(const Cue& cue, const PlaySettings& settings, bool goesOn) {
    std::size_t& taken = turns[cue.id];
    if (!goesOn || taken == 0)
        taken++;
    std::vector<VoiceBlock> blocks;
    for (const CueBlock& block : cue.blocks) {
        VoiceBlock& added = blocks.emplace_back();
        added.repeats = block.repeats;
        added.bar = std::llround(block.bar * MIX_RATE);
        added.next = block.next;
        for (const CueTrack& track : block.tracks)
            if (IsChosen(track, settings)) {
                const auto [left, right] = Turned(track.volume, track.pan);
                added.tracks.push_back({GetWave(track.wave), left, right});
            }
        if (block.takesTurns && !added.tracks.empty())
            added.tracks = {added.tracks[(taken - 1) % added.tracks.size()]};
    }
    return blocks;
}

void CueSheet::PrepareMusic() {
    for (const Cue& cue : text.cues)
        if (cue.category == "BGM")
            for (const CueBlock& block : cue.blocks)
                for (const CueTrack& track : block.tracks)
                    GetWave(track.wave);
}

VoiceLevel CueSheet::LevelOf(const Cue& cue, const PlaySettings& settings) const {
    float volume = cue.volume;
    float pan = settings.panType == PanType::Pan3D ? settings.pan : 0;
    for (const CueCurve& curve : cue.curves) {
        const auto number = text.controls.find(curve.control);
        const float* const value = settings.FindControl(
            curve.control, number == text.controls.end() ? PlaySettings::NO_NUMBER : number->second);
        if (value && curve.volume)
            volume *= curve.volume->Evaluate(*value);
        if (value && curve.pan)
            pan += curve.pan->Evaluate(*value);
    }
    const auto [left, right] = Turned(std::max(volume, 0.0f), pan);
    VoiceLevel level{left, right, {}};
    if (settings.soundRenderer == SoundRenderer::Asr)
        level.sends = settings.busSendLevels;
    return level;
}

std::shared_ptr<Wave> CueSheet::GetWave(const std::string& name) {
    std::shared_ptr<Wave>& wave = waves[name];
    if (wave)
        return wave;
    const auto source = text.waves.find(name);
    if (source == text.waves.end())
        throw std::runtime_error("no wave " + name);
    const auto& [tune, begin, length] = source->second;
    if (!tune && !recordings)
        throw std::runtime_error("no wave bank for " + name);
    return wave = tune ? tune->Play(instruments) : recordings->Open(begin, length);
}
