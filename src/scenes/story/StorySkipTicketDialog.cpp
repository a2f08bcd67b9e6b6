#include "scenes/story/StorySkipTicketDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"

void StorySkipTicketDialog::Setting(std::int32_t costStamina, std::int32_t costTicket) {
    constexpr std::int32_t SKIP_TICKET_ID = 0;
    const auto show = [](TextExpansion& text, std::int64_t number) { text.SetText(std::to_string(number)); };
    show(*userTicketCountText, ItemParameter::GetItemNum(master::ItemCategory::SKIP_TICKET, SKIP_TICKET_ID));
    show(*costTicketCountText, costTicket);
    show(*userStaminaCountText, Player().common.stamina.GetCurrentStaminaValue());
    show(*costStaminaCountText, costStamina);
}
