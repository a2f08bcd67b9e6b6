#include "requests/BeginStoryBattle.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/dialogs/Question.hpp"

using namespace Zephyk::Api;

namespace {

Routine Begin(std::shared_ptr<Command> command, PlayStoryBattleRequest request, bool isPlayDemo, std::int32_t itemId,
              OnSucceeded<PlayStoryBattleResponse> onBegun) {
    const Finally ended([command] { command->Abort(); });
    Saved::Story& record = Saves().storyData;
    record.SetResumeBattleInfo(request, {}, isPlayDemo, itemId);
    co_yield record.SaveProc();
    const auto forget = Free([](const PlayStoryBattleResponse&) { // the title may follow at once
        Saves().storyData.ClearResumeBattleInfo();
        Saves().storyData.Save();
        return AfterRefusal::TellPlayer;
    });
    const std::string error = record.HasSaveFailed() ? Localized(record.SaveErrorId(), {"ST000001"}) : "";
    if (error.empty())
        co_yield ClientRequest::PlayStoryBattle(request, isPlayDemo, itemId, std::move(onBegun), forget);
    if (!record.GetResumeBattleInfo().HasSession()) {
        record.ClearResumeBattleInfo();
        co_yield record.SaveProc();
    }
    if (!error.empty())
        co_yield Question::Notice(error);
    command->End();
}

}

/// It outlives the screen: where the story has just closed, that is left before the note is.
ICommand BeginStoryBattle(const PlayStoryBattleRequest& request, bool isPlayDemo, std::int32_t itemId,
                          OnSucceeded<PlayStoryBattleResponse> onBegun) {
    const auto command = std::make_shared<Command>();
    StartWithRequests(Begin(command, request, isPlayDemo, itemId, std::move(onBegun)));
    return command;
}
