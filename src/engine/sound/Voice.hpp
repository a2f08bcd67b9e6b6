#pragma once

#include "engine/sound/Wave.hpp"

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

inline constexpr std::size_t BUS_COUNT = 8;

/// A wave that sounds from the begin of its block on.
struct VoiceTrack {
    std::shared_ptr<Wave> wave;
    float left = 1, right = 1;
};

struct VoiceBlock {
    std::vector<VoiceTrack> tracks;
    bool repeats = false;            // until another block is asked for
    std::int64_t bar = 0;            // moments after each of which another block may take over; 0: only at the end
    std::optional<std::size_t> next; // the block that follows, even if this one repeats

    /// In moments of the mixer: that of the longest track.
    std::int64_t Length(bool withRinging) const;
};

struct VoiceLevel {
    float left = 1, right = 1;
    std::array<float, BUS_COUNT> sends{}; // how much each bus gets
    bool isMuted = false;                 // for good: nothing is computed
};

/// One cue as it sounds. Positions count the moments of its blocks laid one after the other.
class Voice {
public:
    Voice(std::vector<VoiceBlock> blocks, const VoiceLevel& level, std::int64_t position);

    VoiceLevel level;
    bool isPaused = false;
    float peak = 0; // of what was heard last

    /// In place of what the samples hold. Changes of loudness are spread over them, so that they make no click. False
    /// when there is nothing to hear. A voice that is turned off reads its waves all the same: once turned on, it would
    /// have to catch up with them at once.
    bool Render(std::span<StereoSample> out);

    /// Once the bar that sounds has come to its end, or the block when it has no bars. A block that the cue lacks is
    /// ignored.
    void SetNextBlock(int index);

    /// Fades away in so many moments. With none it counts as over at once.
    void Release(std::int64_t length);

    /// Nothing more will be heard.
    bool IsSilent() const { return isSilent; }
    bool IsOver() const { return isSilent || isCut; }
    std::int64_t Position() const;
    int Block() const { return static_cast<int>(block); }
    /// Of the louder side, as it is now.
    float Loudness() const;

private:
    void Enter(std::int64_t position);
    /// Moments until the block that sounds can end.
    std::int64_t LeftOfBlock() const;
    void EnterNextBlock();
    void RenderBlocks(std::span<StereoSample> out);
    void AddBlocks(std::span<StereoSample> out) const;
    void AddBlockBefore(std::span<StereoSample> out) const;
    /// How much of the level is left after so many moments.
    float ShareAfter(std::int64_t length);
    void Fade(std::span<StereoSample> out, float share);

    std::vector<VoiceBlock> blocks;
    std::vector<std::int64_t> lengths; // of the blocks
    std::size_t block = 0;
    std::int64_t blockPosition = 0;
    std::optional<std::size_t> blockBefore; // what it rings on sounds into this one
    std::int64_t leftAt = 0;                // where that one was left
    std::optional<std::size_t> nextBlock;
    std::optional<std::int64_t> releaseLeft;
    std::int64_t releaseLength = 1;
    float left, right; // at the end of what was rendered last
    bool isCut = false;
    bool isSilent = false;
};
