#include "scenes/account/AccountSave.hpp"

#include "assets/OnWorker.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "shell/dialogs/Question.hpp"

Routine SaveAccountProc() {
    const KeyStore keys = Application::Current().GetDevice().GetKeyStore();
    co_yield OnWorker("keys", [keys] { (void)keys.Seal(""); }); // its first use writes files: too slow for a frame
    const Ref<LocalSaveData> saved = UserDataRoot::Instance()->localSaveData;
    co_yield saved->Save(); // in place of what belonged to an account that was left
    co_yield saved->userData.SaveProc();
    while (saved->userData.HasSaveFailed()) {
        co_yield Question::Error(Localized(saved->userData.SaveErrorId(), {"AC000001"}), Localized("GEN_1001"));
        co_yield saved->userData.SaveProc();
    }
}
