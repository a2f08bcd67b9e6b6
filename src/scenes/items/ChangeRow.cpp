#include "scenes/items/ChangeRow.hpp"

#include "data/texts/Inks.hpp"
#include "shell/util/Utility.hpp"

void ChangeRow::Setting(const std::string& title, const std::string& before, const std::string& after) {
    Title->SetText(title);
    Before->SetText(before);
    After->SetText(after);
}

void ChangeRow::Setting(const std::string& title, std::int64_t before, std::int64_t after) {
    Setting(title, Utility::NumberText(before), Utility::NumberText(after));
    After->color = after > before ? Inks::GREEN : after < before ? Inks::RED : Inks::INK;
}
