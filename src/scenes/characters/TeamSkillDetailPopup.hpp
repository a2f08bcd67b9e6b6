#pragma once

#include "data/player/Party.hpp"
#include "scenes/characters/TeamSkillNodes.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// What a party can do: together, and each member alone.
class TeamSkillDetailPopup : public DialogBase {
public:
    static constexpr const char* TAG = "TeamSkillDetailPopup";

    Ref<TabButtonGroup> TabButton;
    Ref<TeamSkillDetailPopupTeamNode> TeamDetail;
    Ref<TeamSkillDetailPopupSkillNode> SkillDetail;
    FIELDS_OF(DialogBase, TabButton, TeamDetail, SkillDetail)
    OPERATIONS(OnTabChange)

    /// Opens it for a party of the player, and marks who was chosen to fight. A party without members has nothing to
    /// tell, which is told instead.
    static void Open(const Mirror::Party::PartyInfo& party,
                     std::optional<std::vector<std::int32_t>> selectCharaIdList = {});
    static void Open(std::string name, TeamMembers members, std::optional<std::vector<std::int32_t>> selectCharaIdList);

    using DialogBase::Setting;
    void Setting(const std::string& name, const TeamMembers& members,
                 const std::optional<std::vector<std::int32_t>>& selectCharaIdList);
    void OnTabChange(int tab);
};

/// What the opponents of a story battle can do.
class EnemySkillDetailPopup : public DialogBase {
public:
    static constexpr const char* TAG = "EnemySkillDetailPopup";
    using Rows = std::vector<std::shared_ptr<const story_character_master>>;

    Ref<TeamSkillDetailPopupSkillNode> SkillDetail;
    FIELDS_OF(DialogBase, SkillDetail)

    /// Begins with the one at `index`. Places may be empty, but for that one.
    static void Open(std::size_t index, const Rows& party);
};
