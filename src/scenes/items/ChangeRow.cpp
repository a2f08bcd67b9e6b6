#include "scenes/items/ChangeRow.hpp"

#include "shell/icons/ItemColors.hpp"
#include "shell/util/Utility.hpp"

void ChangeRow::Setting(const std::string& title, const std::string& before, const std::string& after) {
    Title->SetText(title);
    Before->SetText(before);
    After->SetText(after);
}

void ChangeRow::Setting(const std::string& title, std::int64_t before, std::int64_t after) {
    constexpr Color MORE{0.1f, 0.42f, 0.3f};
    Setting(title, Utility::NumberText(before), Utility::NumberText(after));
    After->color = after > before ? MORE : after < before ? ItemColors::MISSING : ItemColors::ENOUGH;
}
