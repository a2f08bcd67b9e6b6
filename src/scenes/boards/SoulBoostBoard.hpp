#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/loading/Template.hpp"
#include "rules/equipment/NvBoostTempData.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Where the panels of the boards lie.
class BoostBoardLayoutDataList : public DataAsset {
public:
    struct Layout {
        struct Panel {
            Vector2 position;
            FIELDS(position)
        };
        std::vector<std::int32_t> boards; // that are laid out so
        std::vector<Panel> panel_data;    // by panel; the first is the core
        FIELDS(boards, panel_data)
    };
    std::vector<Layout> layout_list;
    FIELDS(layout_list)

    /// Throws when there is none.
    const Layout& Of(std::int32_t board) const;
};

/// Whether a panel can be released.
struct SoulBoostPanelSerch {
    using BoostInfo = Mirror::UserUnit::UnitInfo::BoostInfo;
    enum class PanelType { Open, Active, Inactive };

    /// Together with those that are selected. Open ones are released already. A panel needs a way to a released one, or
    /// to one that needs no other, and the way leads through selected panels only.
    static PanelType Start(std::int32_t boostId, const std::vector<std::int32_t>& selection, const BoostInfo& board);
    /// The fewest panels that must be released for this one, in their order, with itself at the end.
    static std::vector<std::int32_t> WayTo(std::int32_t boostId, const std::vector<std::int32_t>& selection,
                                           const BoostInfo& board);
};

/// A panel of a board. The one in the middle, the core, leads to the next class.
class SoulBoostPanel : public Component {
public:
    /// Inactive ones can't be reached yet, active ones may be selected.
    enum class State { Inactive, Active, Completed };

    Ref<ButtonExpansion> PanelButton; // all lies in it
    Ref<Image> Sail, Icon;
    Ref<TextExpansion> Num;
    Ref<CommonGage> OpenGage; // how many panels the core still needs
    Ref<CanvasGroup> View;
    Ref<AnimationContller> PanelState; // plays "open" and "complete"
    Ref<GameObject> SelectIcon, Cursor;
    FIELDS(PanelButton, Sail, Icon, Num, OpenGage, View, PanelState, SelectIcon, Cursor)

    void MadeUp();
    void Setup(Vector2 position, std::int32_t statusId, std::int32_t param, State newState);
    /// Moves on to a state, unless it is there.
    void UpdateStatus(State newState);
    /// Of the core. There is no next class when `max` is below 0.
    void UpdateGage(std::int32_t current, std::int32_t max, bool mayOpen);
    void UpdatePanel(bool isTapped, bool isSelected);
    bool ActiveSelect() const { return state == State::Active && isUsable; }

private:
    void ShowState(const char* way = nullptr);

    std::int32_t status = -1;
    State state = State::Inactive;
    bool isUsable = true; // the core once its conditions are met
};

/// The board of the class that is shown. Taps build the selection in NvBoostTempData: any panels that hang together, or
/// the core alone.
class SoulBoostBoard : public Component {
public:
    static constexpr std::int32_t CORE = 0;

    Asset<BoostBoardLayoutDataList> LayoutList;
    Template<SoulBoostPanel> Base;
    Ref<Image> Cloth;
    std::vector<Color> ClassColors; // of the cloth
    FIELDS(LayoutList, Base, Cloth, ClassColors)

    /// After every tap: the panel, and whether the player can have what is selected now.
    CallbackOf<std::int32_t, bool> PanelEvent;

    void Setup();
    /// After panels were released.
    void ReSetup();
    void Select(std::int32_t boostId);
    /// With all that leads there, as far as the player can pay for it.
    void SelectWay(std::int32_t boostId);
    Color ColorOf(std::int32_t classId) const { return ClassColors.at(std::size_t(classId - 1) % ClassColors.size()); }
    const SoulBoostPanel& Panel(std::int32_t boostId) const { return *panels.at(std::size_t(boostId)); }

private:
    void SelectCore();
    void UpdateCore();
    void ShowSelection(std::int32_t tapped);

    std::vector<Ref<SoulBoostPanel>> panels;
};
