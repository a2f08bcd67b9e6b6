#pragma once

#include "shell/widgets/TextExpansion.hpp"

/// An amount of something: what the player has, or what he pays.
struct ItemViewParam {
    enum class Subject { Possession, Consumption };

    std::string subject;
    std::int64_t value = 0;

    ItemViewParam(Subject subject, std::int64_t value) : subject(GetDefaultSubject(subject)), value(value) {}

    static std::string GetDefaultSubject(Subject subject);
};

/// Shows an amount with its label. Empty texts leave what is there.
class ItemView : public Component {
public:
    Ref<TextExpansion> subject, value;
    std::string valueFormat; // with a placeholder for the number; empty for the number alone
    FIELDS(subject, value, valueFormat)

    void Setup(const std::string& subjectText, const std::string& valueText);
    void Setup(const std::string& subjectText, std::int64_t number, const std::string& newFormat);
    void Setup(const ItemViewParam& item, const std::string& newFormat) { Setup(item.subject, item.value, newFormat); }
};
