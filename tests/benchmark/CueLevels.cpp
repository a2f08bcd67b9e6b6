// Measures how the cues of sheets sound, for whoever writes them:
//
//     cue-levels se_gacha se_battle_cmn
//
// A phone plays little below 350 Hz. What belongs together should lie within some 6 dB.

#include "GameTypes.hpp"
#include "engine/files/Content.hpp"
#include "engine/records/Records.hpp"
#include "engine/sound/Sound.hpp"
#include "support/engine/ContentFolder.hpp"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numbers>
#include <utility>

namespace {

constexpr double FRAME = 1 / 60.0, LONGEST = 8, PHONE = 350;

/// What it needs of a sheet.
struct Sheet {
    struct Cue {
        int id = 0;
        std::string name;
        FIELDS(id, name)
    };
    std::vector<Cue> cues;
    FIELDS(cues)
};

std::vector<double> Hear(Sound& sound, const std::string& sheet, int cue) {
    std::vector<double> heard;
    const PlaybackId playback = sound.Start(sheet, cue, {}, 0);
    for (double time = 0; time < LONGEST && sound.Status(playback) == PlaybackStatus::Playing; time += FRAME) {
        sound.Step(FRAME);
        for (const StereoSample& sample : sound.Heard())
            heard.push_back((sample.left + sample.right) / 2);
    }
    sound.Stop(playback, StopMode::Immediately);
    sound.Step(FRAME);
    return heard;
}

/// Of the loudest third of a second, in decibels: it says how loud the whole seems.
double Level(const std::vector<double>& samples) {
    constexpr std::size_t WINDOW = MIX_RATE / 3, STEP = WINDOW / 4;
    double loudest = 1e-12;
    for (std::size_t begin = 0; begin < samples.size(); begin += STEP) {
        double power = 0;
        for (std::size_t i = begin; i < std::min(begin + WINDOW, samples.size()); i++)
            power += samples[i] * samples[i] / double(WINDOW);
        loudest = std::max(loudest, power);
    }
    return 10 * std::log10(loudest);
}

std::vector<double> Above(double frequency, std::vector<double> samples) {
    const double keep = 1 / (1 + 2 * std::numbers::pi * frequency / MIX_RATE);
    double before = 0, out = 0;
    for (double& sample : samples) {
        out = keep * (out + sample - before);
        before = std::exchange(sample, out);
    }
    return samples;
}

}

int main(int count, char** sheets) {
    const Content content = GameContent(CONTENT_FOLDER);
    Sound sound(content);
    for (int i = 1; i < count; i++) {
        const std::string name = sheets[i];
        sound.AddCueSheet(name, name + ".acb", "");
        std::printf("%s\n", sheets[i]);
        for (const auto& [id, cue] : FromJsonText<Sheet>(content.Read("sound/" + name + ".acb")).cues) {
            const std::vector<double> heard = Hear(sound, name, id);
            std::printf("%5d %5.2f s %6.1f dB, on a phone %6.1f dB  %s\n", id, double(heard.size()) / MIX_RATE,
                        Level(heard), Level(Above(PHONE, Above(PHONE, heard))), cue.c_str());
        }
    }
    return 0;
}
