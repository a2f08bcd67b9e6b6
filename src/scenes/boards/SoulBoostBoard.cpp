#include "scenes/boards/SoulBoostBoard.hpp"

#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/story/NvTmpData.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>
#include <map>

namespace {

using PanelType = SoulBoostPanelSerch::PanelType;
using State = SoulBoostPanel::State;

/// How a parameter looks on its panels, by BoostFunction::ParamType.
struct Look {
    const char* icon;
    Color sail; // once the panel is released
};
constexpr std::array<Look, 7> LOOKS{{{"icons/health", {1, 0.62f, 0.55f}},
                                     {"icons/attack", {1, 0.77f, 0.24f}},
                                     {"icons/force", {0.76f, 0.63f, 0.96f}},
                                     {"icons/guard", {0.64f, 0.79f, 0.98f}},
                                     {"icons/barrier", {0.55f, 0.87f, 0.83f}},
                                     {"icons/speed", {0.62f, 0.88f, 0.65f}},
                                     {"icons/up", {1, 0.77f, 0.24f}}}};

NvBoostTempData& Temp() {
    return *NvBoostTempData::Instance();
}

std::int32_t ParamMasterId() {
    return ExpectRow<character_spec_master_novir>(Temp().CharacterId(), "想定外のキャラID:{0}")->boost_param_master_id;
}

/// What the selection costs stands in NvTmpData from then on.
bool CanPay(const std::vector<std::int32_t>& selection) {
    NvTmpData::Instance()->boostData = BoostFunction::GetCost(ParamMasterId(), Temp().SelectClassId, selection);
    return BoostFunction::IsCost(ParamMasterId(), Temp().SelectClassId, selection);
}

/// Any of them leads to the panel. A first panel has none.
std::vector<std::int32_t> LinksOf(const boost_panel_master& board, std::int32_t boostId) {
    const boost_panel_master::Table& panel = BoostFunction::GetPanelCondition(board, boostId);
    std::vector<std::int32_t> links{panel.boost_unlock_condition1, panel.boost_unlock_condition2,
                                    panel.boost_unlock_condition3, panel.boost_unlock_condition4,
                                    panel.boost_unlock_condition5, panel.boost_unlock_condition6};
    std::erase_if(links, [](std::int32_t link) { return link < 0; });
    return links;
}

/// No panel leads to the core.
State StateOf(std::int32_t boostId) {
    if (boostId == SoulBoostBoard::CORE)
        return Temp().CurrentInfo().IsReleased(boostId) ? State::Completed : State::Active;
    switch (SoulBoostPanelSerch::Start(boostId, Temp().SelectPanelIdList, Temp().CurrentInfo())) {
    case PanelType::Open:
        return State::Completed;
    case PanelType::Active:
        return State::Active;
    default:
        return State::Inactive;
    }
}

}

const BoostBoardLayoutDataList::Layout& BoostBoardLayoutDataList::Of(std::int32_t board) const {
    const auto found = std::ranges::find_if(
        layout_list, [board](const Layout& layout) { return std::ranges::count(layout.boards, board); });
    if (found == layout_list.end())
        throw std::runtime_error(Format("想定外のボードID:{0}", {board}));
    return *found;
}

PanelType SoulBoostPanelSerch::Start(std::int32_t boostId, const std::vector<std::int32_t>& selection,
                                     const BoostInfo& board) {
    if (board.IsReleased(boostId))
        return PanelType::Open;
    const auto design = BoostFunction::GetPanelData(board.boardId);
    std::vector<std::int32_t> way{boostId};
    for (std::size_t i = 0; i < way.size(); i++) {
        const std::vector<std::int32_t> links = LinksOf(*design, way[i]);
        if (links.empty())
            return PanelType::Active;
        for (const std::int32_t link : links) {
            if (board.IsReleased(link))
                return PanelType::Active;
            if (std::ranges::count(selection, link) && !std::ranges::count(way, link))
                way.push_back(link);
        }
    }
    return PanelType::Inactive;
}

std::vector<std::int32_t> SoulBoostPanelSerch::WayTo(std::int32_t boostId, const std::vector<std::int32_t>& selection,
                                                     const BoostInfo& board) {
    constexpr std::int32_t NONE = -1;
    const auto design = BoostFunction::GetPanelData(board.boardId);
    const auto isReached = [&](std::int32_t id) {
        return board.IsReleased(id) || std::ranges::count(selection, id) > 0;
    };
    std::map<std::int32_t, std::int32_t> next{{boostId, NONE}}; // from each panel towards the wanted one
    std::vector<std::int32_t> found{boostId};
    for (std::size_t i = 0; i < found.size(); i++) {
        const std::vector<std::int32_t> links = LinksOf(*design, found[i]);
        if (links.empty() || std::ranges::any_of(links, isReached)) {
            std::vector<std::int32_t> way;
            for (std::int32_t id = found[i]; id != NONE; id = next.at(id))
                way.push_back(id);
            return way;
        }
        for (const std::int32_t link : links)
            if (link != SoulBoostBoard::CORE && next.emplace(link, found[i]).second)
                found.push_back(link);
    }
    return {};
}

void SoulBoostPanel::MadeUp() {
    for (const Ref<Component>& part :
         {Ref<Component>(Sail), Ref<Component>(Icon), Ref<Component>(OpenGage), Ref<Component>(Num)})
        part->GetGameObject().SetParent(PanelButton->GetGameObject());
}

void SoulBoostPanel::Setup(Vector2 position, std::int32_t statusId, std::int32_t param, State newState) {
    GetTransform().anchoredPosition = {position.x, position.y, 0};
    const bool isEffect = statusId >= 0; // one without looks like the core
    status = isEffect ? statusId : BoostFunction::Classup;
    isUsable = true;
    Icon->sprite = LOOKS.at(std::size_t(status)).icon;
    Num->SetText(isEffect && param > 0 ? "+" + Utility::NumberText(param) : "");
    OpenGage->GetGameObject().SetActive(false);
    UpdatePanel(false, false);
    state = newState;
    ShowState();
}

/// The way there is played once; without one it is there at once.
void SoulBoostPanel::ShowState(const char* way) {
    const bool isNear = state != State::Inactive;
    Sail->color = state == State::Completed ? LOOKS.at(std::size_t(status)).sail : Color{};
    PanelState->SetEnable(false);
    View->alpha = isNear ? 1 : 0.6f;
    const float size = isNear ? 1 : 0.8f;
    View->GetTransform().localScale = {size, size, 1};
    if (way)
        PanelState->Play(way);
}

void SoulBoostPanel::UpdateStatus(State newState) {
    if (state == newState || state == State::Completed)
        return;
    state = newState;
    ShowState(state == State::Inactive ? nullptr : state == State::Active ? "open" : "complete");
}

void SoulBoostPanel::UpdateGage(std::int32_t current, std::int32_t max, bool mayOpen) {
    const bool isLast = max < 0, isOpen = state == State::Completed;
    PanelButton->SetEnabled(!isLast);
    OpenGage->GetGameObject().SetActive(!isLast && !isOpen);
    OpenGage->SetGageValue(max > 0 ? float(std::min(current, max)) / float(max) : 1);
    Num->SetText(isLast || isOpen ? "" : Format("{0}/{1}", {std::min(current, max), max}));
    if (mayOpen && !isUsable)
        ShowState("open");
    isUsable = mayOpen;
}

void SoulBoostPanel::UpdatePanel(bool isTapped, bool isSelected) {
    SelectIcon->SetActive(isSelected);
    Cursor->SetActive(isTapped);
}

void SoulBoostBoard::Setup() {
    const auto& board = Temp().CurrentInfo();
    const auto& places = LayoutList.Get()->Of(board.boardId).panel_data;
    const auto params = BoostFunction::GetParamData(ParamMasterId());
    Temp().SelectPanelIdList.clear();
    while (panels.size() < places.size())
        panels.push_back(panels.empty() ? &Instantiate(Base, GetGameObject())
                                        : &Instantiate(*panels.front(), GetGameObject())); // which reads no file
    Cloth->color = ColorOf(Temp().SelectClassId);
    for (std::int32_t id = 0; id < std::int32_t(places.size()); id++) {
        const auto& param = BoostFunction::GetParamTable(*params, id, Temp().SelectClassId);
        SoulBoostPanel& panel = *panels[std::size_t(id)];
        panel.PanelButton->AddOnClickEvent(Bound(this, [this, id] { id == CORE ? SelectCore() : Select(id); }));
        panel.PanelButton->AddOnLongPressEvent(Bound(this, [this, id] { id == CORE ? SelectCore() : SelectWay(id); }));
        panel.Setup(places[std::size_t(id)].position, param.boost_status1_id, param.boost_status1_param, StateOf(id));
    }
    UpdateCore();
}

void SoulBoostBoard::UpdateCore() {
    const auto spec = ExpectRow<character_spec_master_novir>(Temp().CharacterId(), "想定外のキャラID:{0}");
    const auto classes = BoostFunction::GetClassupData(spec->boost_class_up_master_id);
    const bool isLast = !BoostFunction::GetClassupTable(Temp().SelectClassId + 1, *classes, false);
    const std::int32_t wanted =
        isLast ? -1 : BoostFunction::GetClassupTable(Temp().SelectClassId, *classes, true)->base_unlock_condition;
    const std::int32_t released = Temp().CurrentInfo().GetReleaseFlagCount();
    panels[CORE]->UpdateGage(released, wanted,
                             !isLast && released >= wanted && Temp().IsLevelCheck() && Temp().isRankCheck());
}

void SoulBoostBoard::ReSetup() {
    for (const std::int32_t id : Temp().SelectPanelIdList)
        panels[std::size_t(id)]->UpdateStatus(State::Completed);
    Temp().SelectPanelIdList.clear();
    UpdateCore();
    ShowSelection(-1);
}

void SoulBoostBoard::Select(std::int32_t boostId) {
    std::vector<std::int32_t>& selection = Temp().SelectPanelIdList;
    std::erase(selection, CORE);
    bool isAccepted = false;
    if (Panel(boostId).ActiveSelect()) {
        if (std::erase(selection, boostId) == 0)
            selection.push_back(boostId);
        isAccepted = CanPay(selection);
        if (!isAccepted)
            std::erase(selection, boostId);
    }
    ShowSelection(boostId);
    CanPay(selection);
    PanelEvent(boostId, isAccepted);
}

void SoulBoostBoard::SelectWay(std::int32_t boostId) {
    std::vector<std::int32_t>& selection = Temp().SelectPanelIdList;
    if (std::ranges::count(selection, boostId) > 0 || Temp().CurrentInfo().IsReleased(boostId))
        return Select(boostId);
    std::erase(selection, CORE);
    const std::vector<std::int32_t> way = SoulBoostPanelSerch::WayTo(boostId, selection, Temp().CurrentInfo());
    const auto isPaid = [&selection](std::int32_t panel) {
        selection.push_back(panel);
        if (CanPay(selection))
            return true;
        selection.pop_back();
        return false;
    };
    const bool isAccepted = std::ranges::all_of(way, isPaid);
    ShowSelection(boostId);
    CanPay(selection);
    PanelEvent(boostId, isAccepted);
}

void SoulBoostBoard::SelectCore() {
    std::vector<std::int32_t>& selection = Temp().SelectPanelIdList;
    const bool wasSelected = std::ranges::count(selection, CORE) > 0;
    selection.clear();
    bool isAccepted = false;
    if (Panel(CORE).ActiveSelect()) {
        if (!wasSelected)
            selection.push_back(CORE);
        isAccepted = CanPay({CORE});
        if (!isAccepted)
            selection.clear();
    }
    ShowSelection(CORE);
    CanPay(selection);
    PanelEvent(CORE, isAccepted && !wasSelected);
}

/// Whoever has lost his way to the released ones leaves the selection, and perhaps others with him.
void SoulBoostBoard::ShowSelection(std::int32_t tapped) {
    std::vector<std::int32_t>& selection = Temp().SelectPanelIdList;
    const std::int32_t count = std::int32_t(panels.size());
    for (std::int32_t id = 1; id < count; id++) {
        const State state = StateOf(id);
        if (state == State::Inactive)
            std::erase(selection, id);
        panels[std::size_t(id)]->UpdateStatus(state);
    }
    for (std::int32_t id = 0; id < count; id++)
        panels[std::size_t(id)]->UpdatePanel(id == tapped, std::ranges::count(selection, id) > 0);
}
