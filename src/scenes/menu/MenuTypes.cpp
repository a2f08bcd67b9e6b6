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
    types.Add<AssistPhrase>("AssistPhrase");
    types.Add<GashaHistoryDialog>("GashaHistoryDialog");
    types.Add<GashaHistoryDialogNode>("GashaHistoryDialogNode");
    types.Add<HelpListFirst>("HelpListFirst");
    types.Add<HelpListSecond>("HelpListSecond");
    types.Add<Honor>("Honor");
    types.Add<InquiryDialog>("InquiryDialog");
    types.Add<LanguageSelect>("LanguageSelect");
    types.Add<ModeSelect>("ModeSelect");
    types.Add<OnePicViewer>("OnePicViewer");
    types.Add<OptionScene>("OptionScene");
    types.Add<OtherMenuScene>("OtherMenuScene");
    types.Add<PlayHistoryDialog>("PlayHistoryDialog");
    types.Add<PlayerInfo>("PlayerInfo");
    types.Add<ProfileChoiceNode>("ProfileChoiceNode");
    types.Add<ShopBalanceInquiryDialog>("ShopBalanceInquiryDialog");
    types.Add<ShopHistoryDialog>("ShopHistoryDialog");
    types.Add<ShopHistoryItem>("ShopHistoryItem");
    types.Add<SupportMenuScene>("SupportMenuScene");
}
