#include "scenes/gacha/GachaTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/gacha/GachaBonusDialog.hpp"
#include "scenes/gacha/GachaBonusGetDialog.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "scenes/gacha/GachaResult.hpp"
#include "scenes/gacha/GachaScripts.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/gacha/GashaCharacterListPopup.hpp"

void AddGachaTypes(TypeTable& types) {
    types.Add<GachaBonusDialog, GachaBonusGetDialog, GachaProduction, GachaProductionManager, GachaPacks, GachaResult,
              GachaResultItem, GachaTop, GachaTopInfoItem, GashaCharacterListPopup, GashaRateItem>();
    types.AddData<ChangeGachaBgmBlock, GachaInputCheck, GachaPlayInputHud, GachaPullInput, GachaRequestEnd,
                  StartGachaBgm, StopGachaBgm>();
}
