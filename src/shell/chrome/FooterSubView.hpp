#pragma once

#include "shell/chrome/UIPanel.hpp"
#include "shell/widgets/Badge.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

#include <array>

/// The buttons of the open menu, in the order of its file.
enum class FooterButton {
    Close,
    Home,
    Story,
    Online,
    ActiveRankEvent,
    InactiveRankEvent, // in the place of the active one
    Mission,
    Party,
    Exchange,
    Gasha,
    Shop,
    Information,
    Friend,
    UserInfo,
    Item,
    PresentBox,
    Other,
    Invitation,
    Count
};

/// A button of the menu, and where it leads.
struct FooterWay {
    Ref<ButtonExpansion> button;
    std::string sceneTag;
    bool isOverMenu = false;     // the scene opens over the menu, which is there again afterwards
    Maybe<GameObject> attention; // something new waits there
    Maybe<Badge> badge;          // so much waits there
    FIELDS(button, sceneTag, isOverMenu, attention, badge)
};

/// The menu that the footer opens: ways to all parts of the game, over a grey picture of the screen.
class FooterSubView : public UIPanel {
public:
    std::array<FooterWay, std::size_t(FooterButton::Count)> ways;
    Ref<ButtonExpansion> RayButton; // all around the others
    Ref<TextExpansion> zenyText;
    FIELDS_OF(UIPanel, RayButton, zenyText, ways)

    const FooterWay& GetWay(FooterButton button) const { return ways[std::size_t(button)]; }

    /// Shows what the player has, and what waits.
    void UpdateDisp();
    /// The news come from a server of their own: nobody waits for them.
    Routine InformationAttentionUpdate();
    void SetBadge(FooterButton button, std::int32_t number) { GetWay(button).badge->SetNumber(number); }

private:
    void ShowRankEvent();
};
