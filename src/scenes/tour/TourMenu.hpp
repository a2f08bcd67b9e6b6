#pragma once

#include "assets/data/TitleSpriteData.hpp"
#include "scenes/tour/TourPage.hpp"
#include "shell/chrome/TextAnounce.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Leads to the other pages.
class TourMenu : public TourPage {
public:
    Asset<TitleSpriteData> sprites;
    Ref<Image> logo;
    std::vector<Ref<ButtonExpansion>> pages;
    Ref<UITextAnounce> ticker;
    FIELDS_OF(TourPage, sprites, logo, pages, ticker)

    void SetUpScene() override;
    void Dispose() override;

protected:
    void DoneStart() override;
};
