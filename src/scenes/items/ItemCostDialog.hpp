#pragma once

#include "data/master/StoryGroup.hpp"
#include "engine/core/Rows.hpp"
#include "rules/story/StoryDefinitions.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/framework/NvChangeSceneData.hpp"
#include "shell/icons/GeneralItemIcon.hpp"

/// A battle that brings an item, and the way there.
class ItemCostDialogModeNode : public Component {
public:
    using Battle = std::shared_ptr<const story_master>;

    Ref<ButtonExpansion> button;
    Ref<TextExpansion> TitleText, ConditionsText;
    Ref<GameObject> DisableImg; // the player can't go there yet
    FIELDS(button, TitleText, ConditionsText, DisableImg)

    /// Without a battle it is hidden.
    void Setting(const Battle& battle, CallbackOf<Battle> jumpEvent);

private:
    Routine ClosePopup(std::string whyClosed);
};

/// An item that something costs, against what the player has of it, and where he finds more.
class ItemCostDialogItemNode : public Component {
public:
    using Battle = ItemCostDialogModeNode::Battle;

    Ref<GeneralSmallSoulIcon> Cost;
    Ref<TextExpansion> ItemName, UnavailableText; // the latter when no battle brings it
    std::array<Ref<ItemCostDialogModeNode>, 3> InfoList;
    FIELDS(Cost, ItemName, InfoList, UnavailableText)

    void Setting(const ItemParamData& cost, const CallbackOf<Battle>& jumpEvent);

    /// The battle of this kind to send the player to: the earliest of the story, the best advice of the others, and one
    /// that he may fight now before those that are closed. Events count while they are on. Nothing when none brings the
    /// item.
    static Battle GetSerchStory(const ItemParamData& item, StoryType type);
};

/// What something costs. A missing item leads to its battle, and from there back to the screen that asked.
class ItemCostDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ItemCostDialog";

    Ref<ItemCostDialogItemNode> BaseNode;
    FIELDS_OF(DialogBase, BaseNode)

    /// The record says how to come back from a battle that brings what is missing; without a scene in it, that is the
    /// present one.
    static void Open(std::vector<ItemParamData> costs, const std::string& titleId, NvChangeSceneData back = {});

    using DialogBase::Setting;
    void Setting(const std::string& titleId, const std::vector<ItemParamData>& costs);
    const std::vector<Ref<ItemCostDialogItemNode>>& Items() const { return rows.All(); }

private:
    void GoTo(const ItemCostDialogModeNode::Battle& battle);

    Rows<ItemCostDialogItemNode> rows;
};
