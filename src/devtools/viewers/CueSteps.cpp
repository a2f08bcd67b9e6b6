/*
 * Keeps the cues of one sheet and an index into them. Show replaces both, the buttons move the
 * index through Step, and play hands the number of the current cue to onPlay.
 */
#include "devtools/viewers/CueSteps.hpp"

#include "engine/Application.hpp"
#include "engine/format/Format.hpp"
#include "engine/sound/Sound.hpp"

void CueSteps::Awake() {
    previous->AddOnClickEvent(Bound(this, [this] { Step(-1); }));
    next->AddOnClickEvent(Bound(this, [this] { Step(1); }));
    play->AddOnClickEvent(Bound(this, [this] {
        if (!cues.empty())
            onPlay(cues.at(std::size_t(index)).first);
    }));
}

void CueSteps::Show(std::string cueSheet) {
    sheet = std::move(cueSheet);
    const std::map<int, std::string> all = Application::Current().GetSound().CuesOf(sheet);
    cues.assign(all.begin(), all.end());
    index = 0;
    // A step of 0 moves nothing and only writes the text.
    Step(0);
}

void CueSteps::Step(int by) {
    const int count = int(cues.size());
    // Adding count keeps the remainder from going negative: with 5 cues, one step back from 0
    // gives (0 - 1 + 5) % 5 = 4. An empty sheet must not reach the division.
    index = count == 0 ? 0 : (index + by + count) % count;
    nameText->SetText(count == 0 ? sheet + ": no cues"
                                 : Format("{0} / {1}\n{2} {3}", {index + 1, count, cues[std::size_t(index)].first,
                                                                 cues[std::size_t(index)].second}));
}
