#pragma once

#include "data/records/BattleRecords.hpp"
#include "data/records/ListRecords.hpp"
#include "data/records/SeenRecords.hpp"
#include "data/records/SettingRecords.hpp"
#include "engine/core/Component.hpp"

/// All that the device keeps in files of its own. Every scene change writes what has changed of the save list.
class LocalSaveData : public Component {
public:
    /// Numbers and dates follow the player's language from here on.
    void Awake() override;

    /// Also tries again what could not be written before. The callback runs once everything is written, or given up;
    /// within the call when nothing has changed.
    void Save(Callback onFinished);
    Routine Save();
    /// Reads the save list, one record after the other.
    Routine Loading(Callback onFinished = {});
    Routine Load() { return Loading(); }
    void Delete();
    /// Keeps the options of this device, and nothing of whoever played on it. Only another account takes the place of
    /// his files.
    void ForgetPlayer();
    /// He is back before another one came: his files are read again.
    Routine RecallPlayer();

    Saved::Common common;
    Saved::Party party;
    Saved::Equip equip;
    Saved::EventNotice eventNotice;
    Saved::Story storyData;
    Saved::Gasha gashaData;
    Saved::Online onlineData;
    Saved::Friend friendData;
    Saved::LocalNotification localNotification;
    Saved::VersionCash versionCash;
    Saved::Message message;
    Saved::TitleCharacter titleCharacter;
    Saved::ExpItemCach expItemCach;
    Saved::AssistPhrase assistPhrase;
    Saved::Honor honor;
    Saved::Character character;
    Saved::Information information;
    Saved::Battle battleData;
    Saved::TimeOutItemData timeOutItem;
    Saved::Demo3D demo3d;

    // Not read with the others: whoever changes these two writes them at once.
    Saved::UserData userData;
    Saved::LatestAttentionVersion latestAttentionVersion;

    // In memory only.
    Saved::StreamingPath streamingPath;
    Saved::EquipCreate equipCreate;

private:
    std::array<LocalSaveBase*, 20> SaveTargetList();
};
