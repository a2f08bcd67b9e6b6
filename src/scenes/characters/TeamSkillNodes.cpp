#include "scenes/characters/TeamSkillNodes.hpp"

#include "rules/characters/CharacterFunction.hpp"

#include <algorithm>

namespace {

template <class Nodes>
void PutInto(const Ref<ScrollRect>& view, const Nodes& nodes) {
    for (const auto& node : nodes)
        node->GetGameObject().SetParent(view->content->GetGameObject());
}

}

void TeamSkillDetailPopupTeamNode::MadeUp() {
    PutInto(Scroll, SkillNode);
}

void TeamSkillDetailPopupSkillNode::MadeUp() {
    PutInto(SkillScroll, ChargeNodeArray);
    PutInto(SkillScroll, SkillNodeArray);
    PutInto(SkillScroll, std::array{TeamSkillNode});
    IconList->GetGameObject().SetParent(Scroll->GetGameObject());
    Scroll->content = &IconList->GetTransform();
}

void TeamSkillDetailPopupTeamNode::Setting(const std::string& name, const TeamMembers& members,
                                           const std::optional<std::vector<std::int32_t>>& selectCharaIdList) {
    using Mark = CharacterDetailSkillNode::Mark;
    PartyName->SetText(name);
    NoneMessage->GetGameObject().SetActive(std::ranges::none_of(
        members, [](const CharacterMasterProxy& member) { return member.team_skill_level() > 0; }));
    for (std::size_t i = 0; i < SkillNode.size(); i++) {
        if (i >= members.size()) {
            SkillNode[i]->GetGameObject().SetActive(false);
            continue;
        }
        const std::int32_t id = members[i].character_id();
        const Mark mark = !selectCharaIdList                               ? Mark::None
                          : std::ranges::count(*selectCharaIdList, id) > 0 ? Mark::Filter
                                                                           : Mark::Check;
        SkillNode[i]->Setting(members[i].team_skill_id(), members[i].team_skill_level(), false, mark, id);
    }
    Scroll->SetNormalizedPosition(Axis::Vertical, 1);
}

void TeamSkillDetailPopupSkillNode::Setting(TeamMembers newMembers, int page, Hidden newHidden) {
    members = std::move(newMembers);
    hidden = newHidden;
    if (members.empty())
        throw std::runtime_error("a team without members has no skills");
    const int count = int(members.size());
    DotMark->Setup(page, count);
    IconList->PageSetting(page, false);
    IconList->Show<TeamSkillDetailPopupItemNode>(
        members, [](auto& node, const CharacterMasterProxy& member) { node.Show(member); }, false);
    IconList->SetPageChangeEvent(Bound(this, [this] { SetupSkill(IconList->Page()); }));
    Pager->Setup();
    SetupSkill(page);
}

void TeamSkillDetailPopupSkillNode::SetupSkill(int page) {
    DotMark->SetPageNumber(page);
    Pager->SetupButton();
    SkillScroll->SetNormalizedPosition(Axis::Vertical, 1);
    const CharacterMasterProxy& member = members.at(std::size_t(page));
    for (std::size_t i = 0; i < ChargeNodeArray.size(); i++)
        if (hidden == Hidden::ChargeSkills)
            ChargeNodeArray[i]->GetGameObject().SetActive(false);
        else
            ChargeNodeArray[i]->Setting(member, CosmoType(i));
    for (std::size_t i = 0; i < SkillNodeArray.size(); i++) {
        const int number = int(i) + 1;
        SkillNodeArray[i]->Setting(member.passive_skill_id(number), member.passive_skill_level(number), true);
    }
    TeamSkillNode->Setting(member.team_skill_id(), hidden == Hidden::TeamSkill ? 0 : member.team_skill_level(), false);
}

void TeamSkillDetailPopupItemNode::Show(const CharacterMasterProxy& member) {
    if (const auto story = story_character_master::GetData(member.storyCharacterId()))
        CharacterIcon->Setting(*story, member.isStray());
    else
        CharacterIcon->Setting(member.character_id(), member.rank(), int(member.boostSkills().size()) - 1, false,
                               false);
    CharacterIcon->ViewLevel(member.level(), false);
    CharacterName->SetText(member.card_name());
}
