#pragma once

#include "scenes/characters/CharacterSkillNodes.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/FeedPager.hpp"

#include <optional>

using TeamMembers = std::vector<CharacterMasterProxy>;

/// What the members of a team do for all of it.
class TeamSkillDetailPopupTeamNode : public Component {
public:
    Ref<ScrollRect> Scroll;
    Ref<TextExpansion> PartyName, NoneMessage;
    std::array<Ref<CharacterDetailSkillNode>, 6> SkillNode;
    FIELDS(Scroll, PartyName, SkillNode, NoneMessage)

    void MadeUp();
    /// Where some were chosen to fight, it is marked who they are.
    void Setting(const std::string& name, const TeamMembers& members,
                 const std::optional<std::vector<std::int32_t>>& selectCharaIdList);
};

/// The skills of a team's members, each on a page of its own.
class TeamSkillDetailPopupSkillNode : public Component {
public:
    /// Team skills of opponents stay unknown. Charge skills are explained elsewhere in a battle.
    enum class Hidden { None, TeamSkill, ChargeSkills };

    Ref<FixedScrollRect> Scroll;
    Ref<IconScrollList> IconList;
    Ref<DotPagenation> DotMark;
    Ref<FeedPager> Pager;
    Ref<ScrollRect> SkillScroll;
    std::array<Ref<CharacterDetailChargeNode>, 3> ChargeNodeArray;
    std::array<Ref<CharacterDetailSkillNode>, 3> SkillNodeArray; // passive ones
    Ref<CharacterDetailSkillNode> TeamSkillNode;
    FIELDS(Scroll, IconList, DotMark, Pager, SkillScroll, ChargeNodeArray, SkillNodeArray, TeamSkillNode)

    void MadeUp();
    void Setting(TeamMembers newMembers, int page, Hidden newHidden = Hidden::None);

private:
    void SetupSkill(int page);

    TeamMembers members;
    Hidden hidden = Hidden::None;
};

/// The member on a page.
class TeamSkillDetailPopupItemNode : public IconBase {
public:
    Ref<NvCharacterIcon> CharacterIcon;
    Ref<TextExpansion> CharacterName;
    FIELDS_OF(IconBase, CharacterIcon, CharacterName)

    void Show(const CharacterMasterProxy& member);
};
