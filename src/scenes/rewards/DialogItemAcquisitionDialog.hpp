#pragma once

#include "data/ItemGains.hpp"
#include "data/ItemParamData.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// Lists what the player has got. Stones and zeny stand apart from the other items. One thing alone is shown large, but
/// for those of missions.
class DialogItemAcquisitionDialog : public DialogBase {
public:
    static constexpr const char* TAG = "DialogItemAcquisitionDialog";

    Ref<GameObject> single, many; // the layouts
    Ref<ItemIcon> icon;
    Ref<TextExpansion> singleText;
    Ref<GameObject> stoneTop, zenyTop;
    Ref<TextExpansion> stoneText, zenyText;
    Ref<IconScrollList> iconScrollList;
    Ref<TextExpansion> NotItemLabel;     // there is nothing else
    Ref<ButtonExpansion> presentsButton; // where they wait
    FIELDS_OF(DialogBase, single, icon, singleText, many, stoneTop, stoneText, zenyTop, zenyText, iconScrollList,
              NotItemLabel, presentsButton)
    OPERATIONS(OnDecide)

    /// Says what the source stands for, unless there is a message: of missions it is the title. The sound is heard as
    /// the dialog opens.
    void SetupAddItem(const std::string& itemTag, const std::vector<ItemInsAdd::AddItem>& items,
                      const std::string& customDialogMessage, int subSe);
    using DialogBase::Setting;
    /// What has come in place of something of which the player can't hold more.
    void Setting(const std::string& itemTag) override;
    /// What leads to the presents; without it their button isn't there.
    void SetDecideButton(Callback action);
    void OnDecide();

protected:
    void FadeinStart() override;

private:
    void ShowMany(const std::vector<ItemInsAdd::AddItem>& items);

    int subSe = -1;
    Callback decide;
};

/// An item that the player has got.
class PresentItemListItem : public IconBase {
public:
    Ref<ItemIcon> itemIcon;
    FIELDS_OF(IconBase, itemIcon)

    void Show(const ItemParamData& item);
};
