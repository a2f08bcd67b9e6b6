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

    /// A draw, or one of its items.
    struct Line {
        static constexpr std::size_t NONE = std::size_t(-1);
        std::size_t draw = 0, item = NONE;
    };

    Routine Load() override;
    void OnSelect(std::size_t draw);

    const Line& LineAt(int index) const { return lines.at(std::size_t(index)); }
    const Zephyk::Api::GashaItemHistory& DrawAt(std::size_t draw) const { return mHistorieList.at(draw); }
    bool IsOpen(std::size_t draw) const { return openDraws.contains(draw); }

private:
    void ShowLines();

    std::vector<Zephyk::Api::GashaItemHistory> mHistorieList;
    std::set<std::size_t> openDraws;
    std::vector<Line> lines;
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
    OPERATIONS(OnSelect)

    void UpdateItem(int index) override;
    void OnSelect();

private:
    std::size_t draw = 0;
};
