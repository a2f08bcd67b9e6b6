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
    types.Add<GachaBonusDialog>("GachaBonusDialog");
    types.Add<GachaBonusGetDialog>("GachaBonusGetDialog");
    types.Add<GachaProduction>("GachaProduction");
    types.Add<GachaProductionManager>("GachaProductionManager");
    types.Add<GachaPacks>("GachaPacks");
    types.Add<GachaResult>("GachaResult");
    types.Add<GachaResultItem>("GachaResultItem");
    types.Add<GachaTop>("GachaTop");
    types.Add<GachaTopInfoItem>("GachaTopInfoItem");
    types.Add<GashaCharacterListPopup>("GashaCharacterListPopup");
    types.Add<GashaRateItem>("GashaRateItem");
    types.AddData<ChangeGachaBgmBlock>("ChangeGachaBgmBlock");
    types.AddData<GachaInputCheck>("GachaInputCheck");
    types.AddData<GachaPlayInputHud>("GachaPlayInputHud");
    types.AddData<GachaPullInput>("GachaPullInput");
    types.AddData<GachaRequestEnd>("GachaRequestEnd");
    types.AddData<StartGachaBgm>("StartGachaBgm");
    types.AddData<StopGachaBgm>("StopGachaBgm");
}
