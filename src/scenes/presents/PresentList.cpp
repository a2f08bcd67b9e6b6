#include "scenes/presents/PresentList.hpp"

#include "data/texts/NumberedText.hpp"
#include "requests/CustomMessage.hpp"

#include <algorithm>

namespace {

enum class PresentMessageType { LocalizeMessage = 1, CustomMessage };

std::string TextOf(std::int32_t type, std::int32_t id) {
    return PresentMessageType(type) == PresentMessageType::LocalizeMessage ? NumberedText("PRE_{0:D4}", id)
                                                                           : CustomMessage::TextOf(id);
}

}

std::string PresentList::TitleOf(const PresentBox& present) {
    return TextOf(present.titleDefType, present.titleId);
}

std::string PresentList::DescriptionOf(const PresentBox& present) {
    return TextOf(present.descriptionDefType, present.descriptionId);
}

Routine PresentList::LoadMessages() const {
    std::set<std::int32_t> ids;
    for (const PresentBox& present : presents) {
        if (PresentMessageType(present.titleDefType) == PresentMessageType::CustomMessage)
            ids.insert(present.titleId);
        if (PresentMessageType(present.descriptionDefType) == PresentMessageType::CustomMessage)
            ids.insert(present.descriptionId);
    }
    return CustomMessage::Load(std::move(ids));
}

void PresentList::Add(const std::vector<PresentBox>& more) {
    for (const PresentBox& present : more)
        if (std::ranges::count(presents, present.presentBoxId, &PresentBox::presentBoxId) == 0)
            presents.push_back(present);
}

void PresentList::Remove(std::int64_t presentBoxId) {
    std::erase_if(presents, [=](const PresentBox& present) { return present.presentBoxId == presentBoxId; });
    nextPage = std::max(nextPage - 1, 1); // the others have moved up
}
