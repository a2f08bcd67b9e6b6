#pragma once

#include "data/records/BattleRecords.hpp"
#include "data/records/ListRecords.hpp"
#include "data/records/SeenRecords.hpp"
#include "data/records/SettingRecords.hpp"
#include "engine/core/Component.hpp"

namespace Saved {

/// All that the device keeps in files of its own. Every scene change writes what has changed of the save list.
class LocalSaveData : public Component {
public:
    /// The callback runs once everything is written, or given up; within the call when nothing has changed.
    void Save(Callback onFinished);
    Routine Save();
    /// Reads the save list, one record after the other.
    Routine Loading(Callback onFinished = {});
    Routine Load() { return Loading(); }
    void Delete();

    Common common;
    Party party;
    Equip equip;
    EventNotice eventNotice;
    Story storyData;
    Gasha gashaData;
    Online onlineData;
    Friend friendData;
    LocalNotification localNotification;
    VersionCash versionCash;
    Message message;
    TitleCharacter titleCharacter;
    ExpItemCach expItemCach;
    AssistPhrase assistPhrase;
    Honor honor;
    Character character;
    Information information;
    Battle battleData;
    TimeOutItemData timeOutItem;
    Demo3D demo3d;

    // Not in the save list: whoever changes these two writes them at once.
    UserData userData;
    LatestAttentionVersion latestAttentionVersion;

    // In memory only.
    StreamingPath streamingPath;
    EquipCreate equipCreate;

private:
    std::array<LocalSaveBase*, 20> SaveTargetList();
};

}
