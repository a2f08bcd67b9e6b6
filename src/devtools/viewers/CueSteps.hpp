#pragma once

#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Goes through the cues of a sheet by name, round and round, and plays the one that is shown.
class CueSteps : public Component {
public:
    Ref<TextExpansion> nameText;
    Ref<ButtonExpansion> previous, next, play;
    EventOf<int> onPlay; // with the number of the cue
    FIELDS(nameText, previous, next, play, onPlay)

    void Awake() override;
    /// The sheet must be known by now.
    void Show(std::string cueSheet);
    void Step(int by);

    const std::string& Sheet() const { return sheet; }
    std::size_t Count() const { return cues.size(); }

private:
    std::string sheet;
    std::vector<std::pair<int, std::string>> cues; // by their numbers
    int index = 0;
};
