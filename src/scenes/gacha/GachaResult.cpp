#include "scenes/gacha/GachaResult.hpp"

#include "data/ItemParameter.hpp"
#include "engine/core/AnswerOf.hpp"
#include "graphics/illustration/Painting.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/web/WebViewPopup.hpp"

using Zephyk::Api::GashaInfo;

namespace {

bool IsNewPlayer() {
    return TutorialFunction::GetState() < TutorialFunction::State::FinishedAll;
}

}

void GachaResult::Setup(std::int32_t seriesId, const Zephyk::Api::ExecuteGashaResponse& drawn) {
    gashaSeriesId = seriesId;
    response = drawn;
}

void GachaResult::SetUpScene() {
    SceneBase::SetUpScene();
    response.reset();
    shouldWaitTutorial = true;
}

Callback GachaResult::Again() const {
    return FillScene<GachaResult>([id = gashaSeriesId](GachaResult& result) { result.gashaSeriesId = id; },
                                  &ActiveScene);
}

Routine GachaResult::Load() {
    ShowCharacters();
    packs->GetGameObject().SetActive(false);
    for (const Ref<GachaResultItem>& item : items.All())
        co_yield Painting(item->GetGameObject(), 2);
    if (IsNewPlayer())
        co_return;
    AnswerOf<std::vector<GashaInfo>> offers;
    co_yield ClientRequest::GetGashaInfo(offers.Hand());
    gashaInfoList = offers ? *offers : std::vector<GashaInfo>();
}

/// A few are shown large, one as a card.
void GachaResult::ShowCharacters() {
    const std::vector<DrawnCharacter> drawn = DrawnCharacter::All();
    const bool isAlone = drawn.size() == 1;
    const float scale = !isAlone && drawn.size() <= 3 ? 1.5f : 1;
    grid->GetTransform().localScale = {scale, scale, 1};
    items.Show(isAlone ? cardItem : resultItem, drawn, [this](GachaResultItem& item, const DrawnCharacter& one) {
        item.Setup(one, response.has_value());
        item.icon->Click(Free([id = one.id] {
            if (!IsNewPlayer())
                CharacterDetailed::Open(id);
        }));
    });
}

void GachaResult::DoneStart() {
    constexpr float FAREWELL = 3.5f; // of the film's music
    SceneBase::DoneStart();
    StartCoroutine(CoWait(FAREWELL, Free([] { GeneralRoot::Instance()->PlayBgm(BgmState::Menu); })));
    StartCoroutine(CoDoneStart());
}

Routine GachaResult::CoDoneStart() {
    constexpr Seconds PAUSE{1};
    if (response) {
        const InputHold hold;
        co_yield PAUSE;
        co_yield ItemGetFlow::Show({.itemResultTag = ItemParameter::TAG_GASHA_REWARD,
                                    .isListed = false,
                                    .isKnown = true,
                                    .extras = response->bonusItemList});
    }
    isNewDayIgnored = false; // now that the player knows who came
    if (const auto series = gasha_series::GetData(gashaSeriesId); series && !IsNewPlayer()) {
        packs->GetGameObject().SetActive(true);
        packs->Show(*series, gashaInfoList, Bound(this, [this, series](const gasha_pack& pack, const GashaInfo& info) {
            Act(GashaFunction::GoGasha(*series, pack, info, Bound(this, [this](const auto&) { GoToTop(); })));
        }));
    }
    if (IsNewPlayer()) { // somebody wants to talk to him, but first he looks at his friend
        Answer tapped;
        tapButton->AddOnClickEvent(tapped.Hand());
        tapButton->GetGameObject().SetActive(true);
        co_yield tapped;
        tapButton->GetGameObject().SetActive(false);
    }
    SetBack(Bound(this, [this] { IsNewPlayer() ? TapTo(Home::TAG) : GoToTop(); }));
    shouldWaitTutorial = false;
}

/// Where the offers are asked for anew.
void GachaResult::GoToTop() {
    StartCoroutine(GoTo<GachaTop>([id = gashaSeriesId](GachaTop& top) { top.Setup(id); }));
}

void GachaResult::OnClickDownLeft() {
    WebViewPopup::OpenCommercialTransaction();
}

void GachaResult::OnClickDownRight() {
    WebViewPopup::OpenFundSettlement();
}
