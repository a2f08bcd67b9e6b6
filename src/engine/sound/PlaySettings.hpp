#pragma once

#include "engine/sound/Voice.hpp"

#include <array>
#include <map>
#include <string>
#include <vector>

/// Whether the pan of the source counts beside that of the cue.
enum class PanType { CueOnly, Pan3D };

/// The road to the loudspeaker: past the buses or through them.
enum class SoundRenderer { Native = 1, Asr = 2 };

/// What a source plays its cues with.
struct PlaySettings {
    PanType panType = PanType::Pan3D;
    SoundRenderer soundRenderer = SoundRenderer::Asr;
    float pan = 0; // from -1, left, to 1
    std::array<float, BUS_COUNT> busSendLevels{};
    std::map<std::string, std::string> selectors; // the label of each

    /// A control has a name and a number, and is set by either.
    void SetControl(std::string name, float value) { SetControl({std::move(name), NO_NUMBER, value}); }
    void SetControl(int number, float value) { SetControl({"", number, value}); }

    /// What was set last; nothing when the control was never set.
    const float* FindControl(const std::string& name, int number) const;

    static constexpr int NO_NUMBER = -1;

private:
    struct Control {
        std::string name;
        int number;
        float value;
    };

    void SetControl(Control control);

    std::vector<Control> controls; // the newest last
};
