#pragma once

#include <string>
#include <vector>

/// A note as it is written, with places in beats.
struct Note {
    double frequency, lastFrequency; // it glides from one to the other
    double begin, end;
};

struct Score {
    std::vector<Note> notes;
    double beats = 0;
};

/// Of lines as in `TunePart::notes`. Throws when a note can't be read.
Score ReadScore(const std::vector<std::string>& lines);
