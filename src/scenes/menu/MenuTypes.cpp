#include "scenes/menu/MenuTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/menu/GashaHistoryDialog.hpp"
#include "scenes/menu/HelpList.hpp"
#include "scenes/menu/InquiryDialog.hpp"
#include "scenes/menu/LanguageSelect.hpp"
#include "scenes/menu/MenuListScene.hpp"
#include "scenes/menu/ModeSelect.hpp"
#include "scenes/menu/OnePicViewer.hpp"
#include "scenes/menu/OptionScene.hpp"
#include "scenes/menu/PlayHistoryDialog.hpp"
#include "scenes/menu/PlayerInfo.hpp"
#include "scenes/menu/ProfileChoice.hpp"
#include "scenes/menu/ShopBalanceInquiryDialog.hpp"
#include "scenes/menu/ShopHistoryDialog.hpp"

void AddMenuTypes(TypeTable& types) {
    types.Add<AssistPhrase, GashaHistoryDialog, GashaHistoryDialogNode, HelpListFirst, HelpListSecond, Honor,
              InquiryDialog, LanguageSelect, ModeSelect, OnePicViewer, OptionScene, OtherMenuScene, PlayHistoryDialog,
              PlayerInfo, ProfileChoiceNode, ShopBalanceInquiryDialog, ShopHistoryDialog, ShopHistoryItem,
              SupportMenuScene>();
}
