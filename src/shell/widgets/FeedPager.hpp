#pragma once

#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/FixedScrollRect.hpp"

/// The two buttons that turn the pages of a list, each only where there is a page to turn to.
class FeedPager : public Component {
public:
    Ref<ButtonExpansion> backButton, forwardButton;
    Ref<FixedScrollRect> fixedScrollRect;
    FIELDS(backButton, forwardButton, fixedScrollRect)

    void Setup();
    /// For whoever has changed the page or their number.
    void SetupButton();
    void SetButtonActive(bool isActive);
};
