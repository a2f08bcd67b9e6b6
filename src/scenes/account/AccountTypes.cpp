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
    types.Add<AccountCooperationDialog>("AccountCooperationDialog");
    types.Add<Advertising>("Advertising");
    types.Add<CapyDialog>("CapyDialog");
    types.Add<DataRequestDialog>("DataRequestDialog");
    types.Add<RefundDialog>("RefundDialog");
    types.Add<ReviewDialog>("ReviewDialog");
    types.Add<SupportMenuDialog>("SupportMenuDialog");
    types.Add<TermsOfServiceDialog>("TermsOfServiceDialog");
    types.Add<TermsOfServiceUpdateDialog>("TermsOfServiceUpdateDialog");
}
