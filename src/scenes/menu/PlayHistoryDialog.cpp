#include "scenes/menu/PlayHistoryDialog.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/util/Utility.hpp"

void PlayHistoryDialog::SetUpScene() {
    DialogBase::SetUpScene();
    const UserData& player = Player();
    const auto show = [](TextExpansion& text, const char* id, std::int64_t number) {
        text.SetText(Localized(id, {Utility::NumberText(number)}));
    };
    show(*totalLoginDays, "OTH_0208", player.login.GetCheckNewDayResponse().totalLoginCount);
    show(*totalOwnCharacters, "OTH_0209", std::int64_t(player.unit.unitInfo.size()));
}
