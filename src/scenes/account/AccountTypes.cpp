#include "scenes/account/AccountTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/account/Advertising.hpp"
#include "scenes/account/CapyDialog.hpp"
#include "scenes/account/RefundDialog.hpp"
#include "scenes/account/ReviewDialog.hpp"
#include "scenes/account/SupportMenuDialog.hpp"
#include "scenes/account/TermsDialogs.hpp"

void AddAccountTypes(TypeTable& types) {
    types.Add<AccountCooperationDialog, Advertising, CapyDialog, DataRequestDialog, RefundDialog, ReviewDialog,
              SupportMenuDialog, TermsOfServiceDialog, TermsOfServiceUpdateDialog>();
}
