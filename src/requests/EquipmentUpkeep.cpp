#include "rules/equipment/EquipFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/format/Format.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/chrome/UIRay.hpp"

#include <algorithm>

namespace {

using EquipItem = EquipFunction::EquipItem;

}

const EquipItem& EquipFunction::UpdateFavorite(std::int64_t instanceId) {
    const std::shared_ptr<EquipItem> item = Player().item.GetEquip(instanceId);
    if (!item)
        throw std::runtime_error(Format("想定外の装備ID {0}", {instanceId}));
    const bool isLocked = item->favorite = !item->favorite;
    ClientRequest::SetEquipmentLockFlag({.equipmentInsId = instanceId, .lockFlag = isLocked}, {},
                                        Free([=](const auto&) {
                                            item->favorite = !isLocked;
                                            return AfterRefusal::TellPlayer;
                                        }));
    return *item;
}

/// Pieces that don't arrive stay on the list for the next time.
Routine EquipFunction::CheckEquipNewItem() {
    constexpr std::size_t GROUP = 25;
    const std::vector<std::int64_t> ids = Player().item.unknownEquipItemIds;
    for (std::size_t i = 0; i < ids.size(); i += GROUP) {
        const auto begin = ids.begin() + std::ptrdiff_t(i);
        const auto end = ids.begin() + std::ptrdiff_t(std::min(i + GROUP, ids.size()));
        co_yield ClientRequest::GetUserEquipmentById({.equipmentInsIds = {begin, end}});
    }
}

Routine EquipFunction::SaveViewIconList() {
    Saved::UserData& save = Saves().userData;
    std::vector<std::int64_t> seen;
    for (const EquipItem& item : UserEquip())
        seen.push_back(item.id);
    if (seen == save.ViewUniEquipeIdList())
        co_return; // the file also holds the account's key: it isn't written for nothing
    const InputHold hold;
    save.UpdateViewUniEquipeIdList(seen);
    co_yield save.SaveProc();
}
