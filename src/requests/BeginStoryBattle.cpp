#include "requests/BeginStoryBattle.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/SaveSteps.hpp"
#include "shell/dialogs/Question.hpp"

Routine BeginStoryBattle(Zephyk::Api::PlayStoryBattleRequest request, bool isPlayDemo, std::int32_t itemId,
                         OnSucceeded<Zephyk::Api::PlayStoryBattleResponse> onBegun) {
    const Ref<LocalSaveData> saved = UserDataRoot::Instance()->localSaveData;
    saved->storyData.SetResumeBattleInfo(request, {}, isPlayDemo, itemId);
    co_yield saved->storyData.SaveProc();
    const auto forget = Free([saved](const Zephyk::Api::PlayStoryBattleResponse&) { // the title may follow at once
        saved->storyData.ClearResumeBattleInfo();
        Write(saved->storyData);
        return true;
    });
    const std::string error =
        saved->storyData.HasSaveFailed() ? Localized(saved->storyData.SaveErrorId(), {"ST000001"}) : "";
    if (error.empty())
        co_yield ClientRequest::PlayStoryBattle(request, isPlayDemo, itemId, std::move(onBegun), forget);
    if (!saved->storyData.GetResumeBattleInfo().HasSession()) {
        saved->storyData.ClearResumeBattleInfo();
        co_yield saved->storyData.SaveProc();
    }
    if (!error.empty())
        co_yield Question::Notice(error);
}
