#pragma once

#include "engine/core/Rows.hpp"

/// A dot below a paged list.
class DotPagenationElement : public Component {
public:
    Ref<GameObject> onObject, offObject;
    Maybe<GameObject> emptyObject;
    FIELDS(onObject, offObject, emptyObject)

    void ActiveOn() { Show(onObject.Get()); }
    void ActiveOff() { Show(offObject.Get()); }
    void ActiveEmpty() { Show(emptyObject.Get()); }

private:
    void Show(const GameObject* shown);
};

/// The row of dots below a paged list.
class DotPagenation : public Component {
public:
    Ref<DotPagenationElement> dot; // the others are copies
    FIELDS(dot)

    /// Pages from `empty` on have nothing on them yet; none when it is negative.
    void Setup(int page, int max, int empty = -1);
    void SetPageNumber(int page) { Setup(page, pageMax, pageEmpty); }
    int PageNumber() const { return pageNumber; }

private:
    Rows<DotPagenationElement> dots;
    int pageNumber = 0, pageMax = 0, pageEmpty = -1;
};
