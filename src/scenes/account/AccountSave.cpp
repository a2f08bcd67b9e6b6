#include "scenes/account/AccountSave.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "shell/dialogs/Question.hpp"

Routine SaveAccountProc() {
    const Ref<LocalSaveData> saved = UserDataRoot::Instance()->localSaveData;
    co_yield saved->userData.SaveProc();
    while (saved->userData.HasSaveFailed()) {
        co_yield Question::In(
            [saved](CommonDialog& dialog) {
                dialog.SettingDirect("", Localized(saved->userData.SaveErrorId(), {"AC000001"}));
                dialog.SetupCenterButton(Localized("GEN_1001"), {});
            },
            CommonDialog::ERROR_TAG);
        co_yield saved->userData.SaveProc();
    }
}
