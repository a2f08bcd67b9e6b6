#include "engine/sound/Voice.hpp"

#include <algorithm>
#include <iterator>
#include <numeric>

namespace {

std::int64_t MixLength(const Wave& wave, bool withRinging) {
    const std::int64_t length = wave.Length() + (withRinging ? wave.Ringing() : 0);
    return (length * MIX_RATE + wave.Rate() - 1) / wave.Rate();
}

template <int CHANNELS>
void AddWave(const VoiceTrack& track, std::int64_t position, std::span<StereoSample> out) {
    constexpr float FULL = 1 / 32768.0f;
    const float left = track.left * FULL, right = track.right * FULL;
    const std::int16_t* sample = track.wave->ReadTo(position + std::ssize(out));
    sample += position * CHANNELS;
    for (StereoSample& sum : out) {
        sum.left += left * sample[0];
        sum.right += right * sample[CHANNELS - 1];
        sample += CHANNELS;
    }
}

template <int CHANNELS>
void AddWaveOfOtherRate(const VoiceTrack& track, std::int64_t position, std::span<StereoSample> out) {
    constexpr float FULL = 1 / 32768.0f;
    const float left = track.left * FULL, right = track.right * FULL;
    const double step = static_cast<double>(track.wave->Rate()) / MIX_RATE;
    const std::int64_t last = track.wave->Length() - 1;
    const auto end = static_cast<std::int64_t>(static_cast<double>(position + std::ssize(out)) * step) + 1;
    const std::int16_t* const samples = track.wave->ReadTo(std::min(end, last) + 1);
    for (StereoSample& sum : out) {
        const double place = static_cast<double>(position++) * step;
        const std::int64_t before = std::min(static_cast<std::int64_t>(place), last);
        const float share = static_cast<float>(place - static_cast<double>(before));
        const std::int16_t* const from = samples + before * CHANNELS;
        const std::int16_t* const to = samples + std::min(before + 1, last) * CHANNELS;
        const auto between = [&](int channel) { return from[channel] + share * (to[channel] - from[channel]); };
        sum.left += left * between(0);
        sum.right += right * between(CHANNELS - 1);
    }
}

void AddTrack(const VoiceTrack& track, std::int64_t position, std::span<StereoSample> out) {
    const std::int64_t left = MixLength(*track.wave, true) - position;
    if (left <= 0)
        return;
    out = out.first(std::min(out.size(), static_cast<std::size_t>(left)));
    const bool isMono = track.wave->Channels() == 1;
    if (track.wave->Rate() == MIX_RATE)
        (isMono ? AddWave<1> : AddWave<2>)(track, position, out);
    else
        (isMono ? AddWaveOfOtherRate<1> : AddWaveOfOtherRate<2>)(track, position, out);
}

}

std::int64_t VoiceBlock::Length(bool withRinging) const {
    std::int64_t longest = 1; // an empty one that repeats must take time too
    for (const VoiceTrack& track : tracks)
        longest = std::max(longest, MixLength(*track.wave, withRinging));
    return longest;
}

Voice::Voice(std::vector<VoiceBlock> given, const VoiceLevel& level, std::int64_t position)
    : level(level), blocks(std::move(given)), left(position > 0 ? 0 : level.left),
      right(position > 0 ? 0 : level.right) {
    for (const VoiceBlock& one : blocks)
        lengths.push_back(one.Length(&one == &blocks.back() && !one.repeats && !one.next));
    Enter(std::max<std::int64_t>(position, 0));
}

void Voice::Enter(std::int64_t position) {
    while (block < blocks.size() && position >= lengths[block]) {
        if (block + 1 == blocks.size() && blocks[block].repeats)
            position %= lengths[block];
        else
            position -= lengths[block++];
    }
    blockPosition = position;
    isSilent = block == blocks.size();
}

void Voice::SetNextBlock(int index) {
    if (index >= 0 && static_cast<std::size_t>(index) < blocks.size())
        nextBlock = static_cast<std::size_t>(index);
}

std::int64_t Voice::LeftOfBlock() const {
    const std::int64_t toEnd = lengths[block] - blockPosition, bar = blocks[block].bar;
    return nextBlock.value_or(block) != block && bar > 0 ? std::min(toEnd, bar - blockPosition % bar) : toEnd;
}

void Voice::EnterNextBlock() {
    blockBefore = block;
    leftAt = blockPosition;
    if (nextBlock)
        block = *nextBlock;
    else if (const std::optional<std::size_t> follows = blocks[block].next)
        block = std::min(*follows, blocks.size());
    else if (!blocks[block].repeats)
        block++;
    nextBlock.reset();
    blockPosition = 0;
    isSilent = block == blocks.size();
}

void Voice::Release(std::int64_t length) {
    if (length <= 0)
        isCut = true;
    else if (!releaseLeft)
        releaseLeft = releaseLength = length;
}

bool Voice::Render(std::span<StereoSample> out) {
    const bool wasHeard = left > 0 || right > 0;
    if ((isPaused || isCut) && !wasHeard) {
        isSilent = isCut || releaseLeft;
        return false;
    }
    std::ranges::fill(out, StereoSample());
    RenderBlocks(out);
    Fade(out, ShareAfter(std::ssize(out)));
    return wasHeard || left > 0 || right > 0;
}

void Voice::RenderBlocks(std::span<StereoSample> out) {
    while (!out.empty() && !isSilent) {
        const std::int64_t toEnd = LeftOfBlock();
        const auto part = out.first(std::min(out.size(), static_cast<std::size_t>(toEnd)));
        if (!level.isMuted)
            AddBlocks(part);
        blockPosition += std::ssize(part);
        if (std::ssize(part) == toEnd)
            EnterNextBlock();
        out = out.subspan(part.size());
    }
}

void Voice::AddBlocks(std::span<StereoSample> out) const {
    for (const VoiceTrack& track : blocks[block].tracks)
        AddTrack(track, blockPosition, out);
    if (blockBefore)
        AddBlockBefore(out);
}

void Voice::AddBlockBefore(std::span<StereoSample> out) const {
    const std::vector<VoiceTrack>& tracks = blocks[*blockBefore].tracks;
    if (leftAt == lengths[*blockBefore]) {
        for (const VoiceTrack& track : tracks)
            AddTrack(track, leftAt + blockPosition, out);
        return;
    }
    // What was left in its middle would go on with its notes, so it fades within its last chord.
    constexpr std::int64_t FADING = MIX_RATE / 20;
    std::array<StereoSample, 64> piece;
    for (std::int64_t position = blockPosition; position < FADING && !out.empty();) {
        const auto heard = std::span(piece).first(std::min(out.size(), piece.size()));
        std::ranges::fill(heard, StereoSample());
        for (const VoiceTrack& track : tracks)
            AddTrack(track, leftAt + position, heard);
        for (std::size_t i = 0; i < heard.size(); i++, position++) {
            const float share = static_cast<float>(std::max<std::int64_t>(FADING - position, 0)) / FADING;
            out[i].left += share * heard[i].left;
            out[i].right += share * heard[i].right;
        }
        out = out.subspan(heard.size());
    }
}

float Voice::ShareAfter(std::int64_t length) {
    float share = isPaused || isCut ? 0 : 1;
    if (releaseLeft) {
        *releaseLeft = std::max<std::int64_t>(*releaseLeft - length, 0);
        share *= static_cast<float>(*releaseLeft) / static_cast<float>(releaseLength);
        isSilent = isSilent || *releaseLeft == 0;
    }
    return share;
}

void Voice::Fade(std::span<StereoSample> out, float share) {
    const float leftStep = (level.left * share - left) / static_cast<float>(out.size());
    const float rightStep = (level.right * share - right) / static_cast<float>(out.size());
    for (StereoSample& sample : out) {
        sample.left *= left += leftStep;
        sample.right *= right += rightStep;
    }
    left = level.left * share;
    right = level.right * share;
}

std::int64_t Voice::Position() const {
    return std::accumulate(lengths.begin(), lengths.begin() + static_cast<std::ptrdiff_t>(block), blockPosition);
}

float Voice::Loudness() const {
    return std::max(left, right);
}
