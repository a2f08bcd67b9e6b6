#include "devtools/BattleDummyForOutgame.hpp"

#include "shell/dialogs/OpenDialog.hpp"

namespace {

using enum BattleResultForZephykApi;
constexpr std::array<BattleResultForZephykApi, BattleDummyForOutgame::RESULTS> ORDER{Win, Draw, Lose, Unjust};

}

void BattleDummyForOutgame::SetUpScene() {
    SceneBase::SetUpScene();
    UpdateCheckmarks();
}

void BattleDummyForOutgame::OnClick(int index) {
    if (index < RESULTS)
        outcome.result = ORDER.at(std::size_t(index));
    else
        outcome.challenges.at(std::size_t(index - RESULTS)) ^= true;
    UpdateCheckmarks();
}

void BattleDummyForOutgame::UpdateCheckmarks() const {
    for (std::size_t i = 0; i < checkmarks.size(); i++)
        checkmarks[i]->SetEnabled(i < ORDER.size() ? ORDER[i] == outcome.result : outcome.challenges[i - ORDER.size()]);
}

void BattleDummyForOutgame::OnClickNext() {
    ChangeTo<BattleResultStory>(Free([input = outcome](BattleResultStory& scene) { scene.Setup(input); }),
                                BattleResultStory::TAG, SceneRoot::SceneChangeProductionType::Fade);
}
