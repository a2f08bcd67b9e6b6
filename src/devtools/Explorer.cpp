#include "devtools/Explorer.hpp"

#include "battle/BattleManager.hpp"
#include "devtools/WayFinder.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/account/CapyDialog.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/dialogs/CommonDialog.hpp"

#include <algorithm>
#include <cctype>
#include <set>
#include <utility>

namespace {

/// All that the scene on top says.
std::string Words() {
    std::string words;
    for (const TextExpansion* const text :
         SceneRoot::Instance()->CurrentScene()->GetGameObject().GetInChildren<TextExpansion>())
        words += text->text + '\n';
    return words;
}

}

bool Explorer::IsPlaying() {
    return TutorialFunction::GetState() == TutorialFunction::State::FinishedAll;
}

void Explorer::Run(double seconds) {
    constexpr double FRAME_SECONDS = 1 / 60.0;
    for (double time = 0; time < seconds; time += FRAME_SECONDS) {
        Pending::WaitForAll(std::chrono::seconds(1));
        application.Step(FRAME_SECONDS);
    }
}

void Explorer::ReachHome() {
    constexpr int MOST = 1000; // moments; new players fight first
    const auto isHome = [] {
        const SceneRoot& root = *SceneRoot::Instance();
        return root.CurrentSceneTag() == Home::TAG && root.CurrentScene()->MayClose() && IsPlaying();
    };
    std::string shown;
    for (int moments = 0;; moments++) {
        Run(MOMENT);
        if (isHome())
            return;
        if (moments == MOST) {
            OnShown();
            GiveUp();
        }
        const std::string tag = SceneRoot::Instance()->CurrentSceneTag();
        const bool isThere = SceneRoot::Instance()->CurrentScene() && SceneRoot::Instance()->CurrentScene()->IsUsable();
        if (isThere && (tag != shown || tag == CommonDialog::TAG || tag == Battle::TAG)) {
            OnShown();
            shown = tag;
        }
        Answer();
    }
}

/// What leads on: the last button of a dialog, or a touch.
void Explorer::Answer() {
    const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
    const auto* const dialog = dynamic_cast<const DialogBase*>(top.Get());
    if (ReadStory()) {
        // then comes what it was about
    } else if (const auto* const check = dynamic_cast<const CapyDialog*>(top.Get())) {
        for (const WebParagraph* const answer : check->view->GetGameObject().GetInChildren<WebParagraph>())
            if (answer->Words() == "🪁")
                answer->button->OnForceClick();
    } else if (const auto* const select = ActivePage<Select6_3>(); select && !dialog) {
        for (std::size_t slot = 0; slot < Select6_3::SELECT_NUM; slot++)
            select->party[slot]->mTapIcon->Button->OnForceClick();
        select->nextButton->OnForceClick();
    } else if (auto* const party = ActivePage<CharacterSelect>(); party && !dialog) {
        party->SuccessAutoParty({}); // he may have sent everybody away
        party->decideButton->OnForceClick();
    } else if (const auto* const draws = ActivePage<GachaTop>(); draws && !dialog) {
        draws->packs->panels.front()->gashaButton->OnForceClick();
    } else if (BattleManager::IsExist() && !dialog) {
        BattleManager::Instance()->isAutoPlay = true;
        Touch();
    } else if (const auto* const result = ActivePage<BattleResultStory>();
               result && result->nextButton->GetGameObject().ActiveInHierarchy() && !dialog) {
        result->nextButton->OnForceClick();
    } else if (top && (top->sceneType == SceneType::BackButtonOnly || top->sceneType == SceneType::Menu ||
                       top->sceneType == SceneType::Info)) {
        application.GetDevice().backKey.Press();
    } else if (dialog && !dialog->buttons.empty()) {
        const auto last = std::find_if(dialog->buttons.rbegin(), dialog->buttons.rend(),
                                       [](const auto& button) { return button->GetGameObject().Active(); });
        (*last)->OnForceClick();
    } else {
        Touch();
    }
    Run(0.1);
}

bool Explorer::ReadStory() {
    const auto* const told = dynamic_cast<const NovirStoryDemo*>(SceneRoot::Instance()->CurrentScene().Get());
    if (!told)
        return false;
    if (told->IsUsable() && told->skipButton->GetGameObject().ActiveInHierarchy())
        told->skipButton->OnForceClick();
    else
        Touch();
    return true;
}

void Explorer::Touch() {
    Touches& touches = application.GetDevice().touches;
    touches.Press(0, application.GetDevice().screen.size * 0.5f);
    Run(0.1);
    touches.Release(0);
}

void Explorer::Explore() {
    constexpr int MOST = 10'000; // presses
    WayFinder ways;
    std::set<std::string> seen{Home::TAG};
    std::string place = Home::TAG;
    for (int presses = 0; presses < MOST; presses++) {
        const Buttons buttons = WhatCanBePressed();
        std::vector<std::string> names;
        for (const auto& [name, press] : buttons)
            names.push_back(name);
        ways.See(place, names);
        const std::string next = ways.Next(place);
        if (next.empty()) {
            ReachHome(); // no way leads on from the title but those of a new start
            if (std::exchange(place, Home::TAG) == Home::TAG)
                return;
            continue;
        }
        lastPress = place + ": " + next;
        buttons.at(next)();
        Run(MOMENT);
        Settle();
        const std::string shown = SceneRoot::Instance()->CurrentSceneTag();
        if (seen.insert(shown == CommonDialog::TAG ? Words() : shown).second)
            OnShown();
        const std::string tag = SceneRoot::Instance()->CurrentSceneTag();
        std::string reached = SceneRoot::Instance()->ActiveScene()->SceneTag();
        if (tag != reached)
            reached += "/" + tag;
        else if (GeneralRoot::Instance()->UIFooter()->IsOpenSubView())
            reached += "/menu";
        if (tag == CommonDialog::TAG) // of which each says something else
            reached = place.ends_with(tag) ? place : reached + "/" + next;
        if (OnPressed()) {
            ways.Learn(place, next, reached);
        } else if (!IsPlaying()) {
            ReachHome();
            reached = Home::TAG;
        }
        place = reached;
    }
    ReachHome();
}

void Explorer::Settle() {
    constexpr int MOST = 2000; // moments
    const auto isSettled = [] {
        const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
        return top && top->MayClose() && !ActivePage<Battle>() && !dynamic_cast<NovirStoryDemo*>(top.Get());
    };
    for (int moments = 0; !isSettled(); moments++) {
        if (moments == MOST)
            GiveUp();
        if (moments > 0)
            Answer();
        Run(MOMENT);
    }
}

Explorer::Buttons Explorer::WhatCanBePressed() {
    Buttons buttons;
    const SceneBase& top = *SceneRoot::Instance()->CurrentScene();
    const auto add = [&buttons](const GameObject& root) {
        for (ButtonExpansion* const button : root.GetInChildren<ButtonExpansion>()) {
            if (!button->IsTouchable())
                continue;
            std::string name, kind; // places of a party's members are numbered, and so is what each of them wears
            int rows = 0, numbers = 0;
            for (const GameObject* object = &button->GetGameObject(); object != &root; object = object->Parent()) {
                const std::string& part = object->Name();
                rows += part.ends_with("(Clone)");
                numbers += std::isdigit(part.back()) != 0;
                name = part + "." + name;
                kind = part.substr(0, part.find_last_not_of("0123456789") + 1) + "." + kind;
            }
            const bool isOneOfMany = rows > 0 || numbers > 1;
            name = isOneOfMany ? kind : name;
            int number = 1;
            while (!isOneOfMany && buttons.contains(name + std::to_string(number)))
                number++;
            buttons.try_emplace(name + std::to_string(number), [button = Ref(button)] { button->OnForceClick(); });
        }
    };
    add(top.GetGameObject());
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    if (footer.IsOpenSubView())
        add(footer.SubView().GetGameObject());
    else if (top.SceneTag() == Home::TAG)
        add(footer.GetGameObject());
    if (top.SceneTag() == Home::TAG)
        add(GeneralRoot::Instance()->UIHeader()->GetGameObject());
    if (!SceneRoot::Instance()->PiledScene() && IsPlaying()) // not on the title
        buttons["~home"] = [] { SceneRoot::Instance()->ChangeInstantScene(Home::TAG); };
    buttons["~answer"] = [this] { Answer(); };
    buttons["~back"] = [this] { application.GetDevice().backKey.Press(); };
    return buttons;
}

void Explorer::GiveUp() const {
    throw std::runtime_error("the game doesn't get past " + SceneRoot::Instance()->CurrentSceneTag() +
                             (lastPress.empty() ? "" : " after " + lastPress));
}
