#include "support/client/PlayedDevice.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "scenes/account/CapyDialog.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Logins.hpp"

#include <algorithm>

AllServers::AllServers() {
    game.Serve(data, GameContent(CONTENT_FOLDER));
}

PlayedDevice::PlayedDevice(const ServerSettings& servers, const std::filesystem::path& folder) {
    AssetHolderRoot::Instance()->DisposeAllHolder(); // a start has nothing yet
    game.GetApplication().GetDevice().dataFolder = folder;
    servers.Use();
}

void PlayedDevice::SignIn(AllServers& servers, std::int64_t uid) {
    Saved::UserData& account = Saves().userData;
    account.UpdateGuidAndKey("00000007-0000-0000-0000-000000000000", "00000000-0000-0000-0000-000000000001");
    account.UpdateUid(uid);
    const auto lock = servers.game.world.Lock();
    StandIn::Player& player = servers.game.world.GetPlayer(uid);
    StandIn::Grow(player);
    player.Get<StandIn::Logins>().lastDay = StandIn::GameDay(player.Now());
}

void PlayedDevice::Begin() {
    TapTo(InitialLoad::TAG);
}

bool PlayedDevice::IsWaiting() {
    const Ref<SceneBase> top = CurrentScene();
    const GeneralRoot& general = *GeneralRoot::Instance();
    const UIMenuMask& mask = *general.UiTutorial(); // which may leave one control free
    const bool isPointing =
        mask.IsShow() && mask.front->order > general.GetUIRay()->Order() && !general.GetUILoading()->Display();
    const bool isError = top && top->SceneTag() == CommonDialog::ERROR_TAG && top->IsSceneEnable() &&
                         !SceneRoot::Instance()->IsCloseSceneNow(); // lies even over the loading overlay
    return top && top->IsUsable() && (top->MayClose() || isPointing || isError);
}

bool PlayedDevice::Reaches(const std::string& tag) {
    return game.RunUntil([&] { return CurrentSceneTag() == tag && IsWaiting(); });
}

bool PlayedDevice::PlayTo(const std::string& tag) {
    constexpr int MOST_ANSWERS = 300; // stories are read line by line
    for (int answers = 0; answers < MOST_ANSWERS; answers++) {
        if (!See())
            return false;
        if (CurrentSceneTag() == tag)
            return true;
        Answer();
    }
    return false;
}

void PlayedDevice::FollowLink(const WebView& view, const std::string& words) {
    const Ref<const WebView> page = &view;
    WebParagraph* link = nullptr;
    game.RunUntil([&] {
        if (page)
            for (WebParagraph* const row : page->GetGameObject().GetInChildren<WebParagraph>())
                link = row->Words() == words ? row : link;
        return !page || link;
    });
    ASSERT_NE(link, nullptr) << words << " isn't among " << testing::PrintToString(game.ShownTexts())
                             << testing::PrintToString(game.Log());
    finger.Tap(link->GetGameObject());
}

void PlayedDevice::PlayOn() {
    if (See())
        Answer();
}

bool PlayedDevice::See() {
    const auto isWaiting = [this] { return IsWaiting(); };
    if (!game.RunUntil(isWaiting))
        return false;
    pictures.Write(game); // which takes its time: something else may come meanwhile
    return game.RunUntil(isWaiting);
}

void PlayedDevice::Answer() {
    const SceneBase& top = *CurrentScene();
    const auto* const dialog = dynamic_cast<const DialogBase*>(&top);
    if (const auto* const check = dynamic_cast<const CapyDialog*>(&top)) {
        FollowLink(*check->view, "🪁");
    } else if (const auto* const select = dynamic_cast<const Select6_3*>(&top)) {
        for (std::size_t slot = 0; slot < Select6_3::SELECT_NUM; slot++) {
            finger.Tap(select->party[slot]->mTapIcon->Button->GetGameObject());
            game.RunSeconds(0.5);
        }
        finger.Tap(select->nextButton->GetGameObject());
    } else if (const auto* const film = dynamic_cast<const GachaProduction*>(&top);
               film && film->skipButton->GetGameObject().Active()) {
        finger.Tap(film->skipButton->GetGameObject());
    } else if (const auto* const draws = dynamic_cast<const GachaTop*>(&top)) {
        finger.Tap(draws->packs->panels.front()->gashaButton->GetGameObject());
    } else if (const auto* const party = dynamic_cast<const CharacterSelect*>(&top)) {
        finger.Tap(party->decideButton->GetGameObject());
    } else if (BattleManager::IsExist()) {
        BattleManager& battle = *BattleManager::Instance();
        battle.isAutoPlay = battle.isFastForward = true;
        if (battle.isBattleStart)
            battle.enemyTeam->activeChara().variableStatus().SetHealth(
                1, VariableCharacterStatus::HealthUpdateReason::Healed); // one blow is enough
        Touch();                                                         // somebody explains something
        game.RunSeconds(3);
    } else if (const auto* const result = dynamic_cast<const BattleResultStory*>(&top);
               result && result->nextButton->GetGameObject().ActiveInHierarchy()) {
        finger.Tap(result->nextButton->GetGameObject());
    } else if (top.sceneType == SceneType::BackButtonOnly) {
        game.PressBackKey();
    } else if (!dialog || dialog->buttons.empty()) {
        Touch();
    } else if (dynamic_cast<const SubSelectDialog*>(dialog)) {
        finger.Tap(dialog->buttons.front()->GetGameObject());
    } else {
        const auto last = std::find_if(dialog->buttons.rbegin(), dialog->buttons.rend(),
                                       [](const auto& button) { return button->GetGameObject().Active(); });
        finger.Tap((*last)->GetGameObject());
    }
    game.RunSeconds(0.5);
}

void PlayedDevice::Touch() {
    finger.Press(game.GetApplication().GetDevice().screen.size * 0.5f);
    finger.Release();
}
