#pragma once

#include "engine/format/DateTime.hpp"
#include "scenes/gacha/GachaPacks.hpp"
#include "scenes/home/EventBanner.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/ScrollBanner.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

#include <optional>

/// What the player can draw from: a tab for each kind of series, a picture for each series, and the prices below.
class GachaTop : public SceneBase, public BannerTarget, public ComesAgain {
public:
    static constexpr const char* TAG = "GachaTop";

    enum class Tab { Normal, Pickup, Event, Num }; // by gasha_type_id

    Ref<TabButtonGroup> tabGroup;
    std::array<Ref<TextExpansion>, std::size_t(Tab::Num)> tabTexts;
    std::array<Ref<GameObject>, std::size_t(Tab::Num)> tabAttentions; // the player has a ticket for something there
    Ref<ScrollBanner> scrollBanner;
    Ref<TextExpansion> nameText, endDateText, remainText;
    Ref<ButtonExpansion> rateButton, pickupButton, detailButton;
    std::array<Ref<ButtonExpansion>, 2> notices; // that the law asks for
    Ref<GachaPacks> packs;
    Ref<GameObject> series, sign, nothing; // there is a series, or nothing
    Ref<GameObject> term;                  // of a series that ends
    FIELDS_OF(SceneBase, tabGroup, tabTexts, tabAttentions, series, scrollBanner, sign, nameText, term, endDateText,
              remainText, rateButton, pickupButton, detailButton, packs, notices, nothing)
    OPERATIONS(OnTabButtonPressed, OnClickRate, OnClickPickup, OnClickDetail, OnClickDownLeft, OnClickDownRight)

    /// In the opener's onLoad: the series that is shown first.
    void Setup(std::int32_t newSeriesId) { gashaSeriesId = newSeriesId; }
    void ShowFromBanner(int id) override { Setup(id); }

    void SetUpScene() override;
    Routine Load() override;
    Callback Again() const override;
    void Dispose() override;

    void OnTabButtonPressed(int index);
    void OnClickRate();
    void OnClickPickup();
    void OnClickDetail();
    void OnClickDownLeft();
    void OnClickDownRight();

    /// What a new player has chosen. It costs nothing, and whoever guides him goes on with it.
    std::optional<gasha_series> tutorialGashaSeriesData;
    std::optional<gasha_pack> tutorialGashaPackData;

private:
    Routine ReloadProc();
    void SortIntoTabs();
    std::int32_t SeriesToBegin() const;
    void ShowTabs();
    void ShowTab();
    void ShowSeries(int index);
    void Draw(const gasha_pack& pack, const Zephyk::Api::GashaInfo& info);
    Routine RemainProc(DateTime end);

    struct TabOfSeries {
        Tab type;
        std::vector<gasha_series> series;
        int selectIndex = 0; // kept while the player looks at another tab
    };

    const gasha_series& Selected() const;

    std::int32_t gashaSeriesId = -1;
    std::vector<Zephyk::Api::GashaInfo> gashaInfoList;
    std::vector<TabOfSeries> tabs;
    std::size_t selectTabIndex = 0;
    RoutineHandle remaining;
};
