#pragma once

#include "engine/ui/Image.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// An amount of something: what the player has, or what he pays.
struct ItemViewParam {
    enum class Subject { Possession, Consumption };

    std::string subject;
    std::int64_t value = 0;
    std::int32_t itemType = -1, itemId = -1; // whose icon is beside it; -1 for none

    ItemViewParam(Subject subject, std::int64_t value, std::int32_t itemType = -1, std::int32_t itemId = -1)
        : subject(GetDefaultSubject(subject)), value(value), itemType(itemType), itemId(itemId) {}

    static std::string GetDefaultSubject(Subject subject);
};

/// Shows an amount with its label. Empty texts leave what is there.
class ItemView : public Component {
public:
    Ref<TextExpansion> subject, value;
    Ref<Image> image;
    std::string valueFormat; // with a placeholder for the number; empty for the number alone
    FIELDS(subject, value, image, valueFormat)

    void Setup(const std::string& subjectText, const std::string& valueText);
    void Setup(const std::string& subjectText, std::int64_t number, const std::string& newFormat);
    void Setup(const ItemViewParam& item, const std::string& newFormat);
};
