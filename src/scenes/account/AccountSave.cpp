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
    co_yield Saves().Save();                                    // in place of what belonged to an account that was left
    co_yield Saves().userData.SaveProc();
    while (Saves().userData.HasSaveFailed()) {
        co_yield Question::Error(Localized(Saves().userData.SaveErrorId(), {"AC000001"}), Localized("GEN_1001"));
        co_yield Saves().userData.SaveProc();
    }
}
