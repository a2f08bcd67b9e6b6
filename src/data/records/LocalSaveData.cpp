#include "data/records/LocalSaveData.hpp"

#include "data/UserDataRoot.hpp"
#include "data/texts/LanguageExtension.hpp"

void LocalSaveData::Awake() {
    Culture::Show([]() -> const Culture& {
        return UserDataRoot::IsExist() ? LanguageExtension::ToCulture(LanguageMasterData::ViewLanguage())
                                       : Culture::Invariant();
    });
}

void LocalSaveData::Save(Callback onFinished) {
    std::vector<LocalSaveBase*> list{&common};
    if (!userData.HasLeft()) { // else the files wait for their account
        const auto targets = SaveTargetList();
        list.assign(targets.begin(), targets.end());
        list.push_back(&latestAttentionVersion);
    }
    if (userData.HasSaveFailed())
        list.push_back(&userData);
    const auto left = std::make_shared<std::size_t>(list.size());
    for (LocalSaveBase* const record : list)
        record->Save(Free([left, onFinished] {
            if (--*left == 0)
                onFinished();
        }));
}

Routine LocalSaveData::Save() {
    Answer saved;
    Save(saved.Hand());
    co_yield saved;
}

Routine LocalSaveData::Loading(Callback onFinished) {
    for (LocalSaveBase* const record : SaveTargetList())
        if (!record->HasSaveFailed()) // else its file is older than what the player has done
            co_yield record->LoadProc();
    onFinished();
}

void LocalSaveData::Delete() {
    for (LocalSaveBase* const record : SaveTargetList())
        record->Delete();
}

void LocalSaveData::ForgetPlayer() {
    latestAttentionVersion.Reset();
    for (LocalSaveBase* const record : SaveTargetList())
        if (record != &common)
            record->Reset();
}

Routine LocalSaveData::RecallPlayer() {
    co_yield latestAttentionVersion.LoadProc();
    for (LocalSaveBase* const record : SaveTargetList())
        if (record != &common)
            co_yield record->LoadProc();
    onlineData.ForgetStanding();
}

std::array<LocalSaveBase*, 20> LocalSaveData::SaveTargetList() {
    return {&common,    &party,          &equip,       &eventNotice,       &storyData,
            &gashaData, &onlineData,     &friendData,  &localNotification, &versionCash,
            &message,   &titleCharacter, &expItemCach, &assistPhrase,      &honor,
            &character, &information,    &battleData,  &timeOutItem,       &demo3d};
}
