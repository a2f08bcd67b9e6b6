#pragma once

#include "protocol/messages/shop/GashaMessages.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// All draws of the player. A tap on one shows below it what it brought, or hides it again.
class GashaHistoryDialog : public DialogBase {
public:
    static constexpr const char* TAG = "GashaHistoryDialog";

    Ref<IconScrollList> list;
    Ref<GameObject> notExistObject; // says that there are none
    FIELDS_OF(DialogBase, list, notExistObject)

    Routine Load() override;
    void OnSelect(std::size_t draw);

private:
    void ShowLines();

    std::vector<Zephyk::Api::GashaItemHistory> mHistorieList;
    std::set<std::size_t> openDraws;
};

class GashaHistoryDialogNode : public IconBase {
public:
    Ref<ButtonExpansion> header; // of a draw
    Ref<Image> arrow;
    Ref<ItemIcon> costIcon;
    Ref<TextExpansion> GashaName, TimeLabel;
    Ref<GameObject> content; // of an item
    Ref<ItemIcon> itemIcon;
    Ref<TextExpansion> ItemLabel;
    FIELDS_OF(IconBase, header, arrow, costIcon, GashaName, TimeLabel, content, itemIcon, ItemLabel)

    void ShowDraw(const Zephyk::Api::GashaItemHistory& draw, bool isOpen, Callback select);
    void ShowItem(const Zephyk::Api::Item& item);
};
