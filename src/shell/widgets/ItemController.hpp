#pragma once

#include "shell/widgets/IconScrollList.hpp"

/// Fills a list with its entries, and gives it room for them.
class ItemController : public Component, public ScrollListSetup {
public:
    void OnUpdateItem(int index, IconBase& icon) override;
    /// Gives the contents room for all entries.
    void OnPostSetupItems() override;

private:
    IconScrollList& List() const { return *GetGameObject().Get<IconScrollList>(); }
};
