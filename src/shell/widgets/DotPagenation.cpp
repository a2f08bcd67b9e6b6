#include "shell/widgets/DotPagenation.hpp"

#include <ranges>

void DotPagenationElement::Show(const GameObject* shown) {
    for (const Ref<GameObject>& look : {onObject, offObject, Ref<GameObject>(emptyObject)})
        if (look)
            look->SetActive(look.Get() == shown);
}

void DotPagenation::Setup(int page, int max, int empty) {
    pageNumber = page;
    pageMax = max;
    pageEmpty = empty;
    const int shownMax = max > 1 ? max : 0; // a lone dot says nothing
    dots.Show(dot, std::views::iota(0, shownMax), [&](DotPagenationElement& shown, int number) {
        if (empty >= 0 && number >= empty)
            shown.ActiveEmpty();
        else if (number == page)
            shown.ActiveOn();
        else
            shown.ActiveOff();
    });
}
