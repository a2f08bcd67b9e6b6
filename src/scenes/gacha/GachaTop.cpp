#include "scenes/gacha/GachaTop.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/LatestAttentionVersion.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/FindRow.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "scenes/gacha/GashaCharacterListPopup.hpp"
#include "scenes/news/InformationDetail.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "shell/web/WebViewPopup.hpp"

#include <algorithm>
#include <deque>

using Zephyk::Api::GashaInfo;

namespace {

constexpr std::int32_t FIRST_SERIES = 0; // for new players

bool IsNewPlayer() {
    return TutorialFunction::GetState() < TutorialFunction::State::FinishedGasha;
}

/// Those whom the series features, from what its first pack draws from.
std::vector<CharacterDetailed::Featured> FeaturedIn(const gasha_series& series) {
    std::vector<CharacterDetailed::Featured> featured;
    const auto pack = FindRow(&gasha_pack::gasha_series_id, series.ID());
    const std::vector<gasha_table> tables = pack ? GashaFunction::TablesOf(*pack) : std::vector<gasha_table>();
    for (const gasha_table_item& item : gasha_table_item::data())
        if (!tables.empty() && item.gasha_table_id == tables[0].ID() && item.pickup_flag > 0)
            featured.push_back({item.item_id, item.new_flag > 0});
    return featured;
}

/// The one row that beats all others in this; nothing when several do.
template <class Value>
const gasha_series* Foremost(const std::vector<gasha_series>& rows, Value value) {
    const auto most = std::ranges::max_element(rows, {}, value);
    return std::ranges::count(rows, std::invoke(value, *most), value) == 1 ? &*most : nullptr;
}

}

void GachaTop::SetUpScene() {
    SceneBase::SetUpScene();
    gashaSeriesId = -1;
}

Routine GachaTop::Load() {
    AnswerOf<std::vector<GashaInfo>> offers;
    co_yield ClientRequest::GetGashaInfo(offers.Hand());
    gashaInfoList = offers ? *offers : std::vector<GashaInfo>();
    if (IsNewPlayer())
        std::erase_if(gashaInfoList, [](const GashaInfo& one) { return one.gashaSeriesId != FIRST_SERIES; });
    SortIntoTabs();
    const Ref<GachaHolder> pictures = AssetHolderRoot::Instance()->gachaHolder;
    std::deque<Answer> loaded;
    for (const TabOfSeries& tab : tabs)
        for (const gasha_series& one : tab.series)
            pictures->AddTopSprite(one.ID(), loaded.emplace_back().Hand());
    for (const Answer& answer : loaded)
        co_yield answer;
    ShowTabs();
    StartCoroutine(GachaProduction::FetchProc());
    if (TutorialFunction::GetState() == TutorialFunction::State::FinishedAll)
        LatestAttentionVersion::ReflectGasha();
}

/// The highest kind comes first, and in it the series that its makers put there. One without a row isn't shown.
void GachaTop::SortIntoTabs() {
    tabs.clear();
    for (int type = int(Tab::Num) - 1; type >= 0; type--) {
        TabOfSeries tab{.type = Tab(type)};
        for (const gasha_series& one : gasha_series::data())
            if (one.gasha_type_id == type && std::ranges::count(gashaInfoList, one.ID(), &GashaInfo::gashaSeriesId) > 0)
                tab.series.push_back(one);
        std::ranges::stable_sort(tab.series, std::greater(), &gasha_series::display_order);
        if (tab.series.empty())
            continue;
        const auto ticket = std::ranges::find_if(tab.series, &GashaFunction::HasTicketFor);
        tab.selectIndex = ticket == tab.series.end() ? 0 : int(ticket - tab.series.begin());
        tabs.push_back(std::move(tab));
    }
    if (tabs.empty())
        return;
    const auto wanted = gasha_series::GetData(SeriesToBegin());
    const auto tab = std::ranges::find_if(
        tabs, [&](const TabOfSeries& one) { return wanted && one.type == Tab(wanted->gasha_type_id); });
    selectTabIndex = tab == tabs.end() ? 0 : std::size_t(tab - tabs.begin());
    if (tab == tabs.end())
        return;
    const auto found = std::ranges::find(tab->series, wanted->ID(), &gasha_series::ID);
    if (found != tab->series.end()) // a free spin is gone once it is taken; the player stays among its neighbours
        tab->selectIndex = int(found - tab->series.begin());
}

std::int32_t GachaTop::SeriesToBegin() const {
    if (IsNewPlayer())
        return FIRST_SERIES;
    if (gashaSeriesId >= 0)
        return gashaSeriesId;
    const std::vector<gasha_series>& rows = tabs.front().series;
    const gasha_series* first = Foremost(rows, &gasha_series::display_order);
    if (!first)
        first = Foremost(rows, [](const gasha_series& one) { return StoryFunction::GetDate(one.begin_date); });
    return first ? first->ID() : std::ranges::max(rows, {}, &gasha_series::ID).ID();
}

void GachaTop::ShowTabs() {
    constexpr std::array NAMES{"GSH_0018", "GSH_0009", "GSH_0017"};
    for (std::size_t i = 0; i < tabTexts.size(); i++) {
        tabGroup->tabButtons[i]->GetGameObject().SetActive(i < tabs.size());
        tabAttentions[i]->SetActive(i < tabs.size() &&
                                    std::ranges::any_of(tabs[i].series, &GashaFunction::HasTicketFor));
        if (i < tabs.size())
            tabTexts[i]->SetText(Localized(NAMES[std::size_t(tabs[i].type)]) + " (" +
                                 std::to_string(tabs[i].series.size()) + ")");
    }
    series->SetActive(!tabs.empty());
    nothing->SetActive(tabs.empty());
    if (tabs.empty())
        return;
    tabGroup->Setup(int(selectTabIndex));
    ShowTab();
}

void GachaTop::ShowTab() {
    const TabOfSeries& tab = tabs[selectTabIndex];
    scrollBanner->PageChangeUpdateEvent = Bound(this, [this](int index) { ShowSeries(index); });
    scrollBanner->OnClickEvent = Bound(this, [this](int) { OnClickPickup(); });
    scrollBanner->Setting(tab.selectIndex, int(tab.series.size()), [rows = tab.series](int index) {
        return AssetHolderRoot::Instance()->gachaHolder->GetTopSprite(rows.at(std::size_t(index)).ID());
    });
    ShowSeries(tab.selectIndex);
}

Callback GachaTop::Again() const {
    return FillScene<GachaTop>([id = tabs.empty() ? -1 : Selected().ID()](GachaTop& top) { top.Setup(id); },
                               &ActiveScene);
}

const gasha_series& GachaTop::Selected() const {
    const TabOfSeries& tab = tabs.at(selectTabIndex);
    return tab.series.at(std::size_t(tab.selectIndex));
}

void GachaTop::ShowSeries(int index) {
    tabs[selectTabIndex].selectIndex = index;
    const gasha_series& shown = Selected();
    nameText->SetText(GashaFunction::GetGashaSeriesName(shown));
    rateButton->GetGameObject().SetActive(shown.chara_list_display_flag > 0);
    pickupButton->GetGameObject().SetActive(!FeaturedIn(shown).empty());
    detailButton->GetGameObject().SetActive(shown.info_uri >= 0);
    StopCoroutine(remaining);
    const bool isLimited = shown.end_date_display_flag > 0;
    term->SetActive(isLimited);
    if (isLimited)
        Guard("end of a series", [&] {
            endDateText->SetText(Localized("GSH_0001") + " " + TimeFunction::GetString(shown.end_date, true));
            remaining = StartCoroutine(RemainProc(StoryFunction::GetDate(shown.end_date)));
        });
    packs->Show(shown, gashaInfoList,
                Bound(this, [this](const gasha_pack& pack, const GashaInfo& info) { Draw(pack, info); }));
}

Routine GachaTop::RemainProc(DateTime end) {
    constexpr Seconds SECOND{1};
    while (true) {
        remainText->SetText(GeneralFunction::MakeRemainText(end - StoryFunction::GetNow()));
        co_yield SECOND;
    }
}

void GachaTop::Draw(const gasha_pack& pack, const GashaInfo& info) {
    if (IsNewPlayer()) {
        tutorialGashaSeriesData = Selected();
        tutorialGashaPackData = pack;
    } else {
        Act(GashaFunction::GoGasha(Selected(), pack, info, Bound(this, [this](const auto&) {
                                       gashaSeriesId = Selected().ID();
                                       StartCoroutine(ReloadProc());
                                   })));
    }
}

/// What is offered has changed meanwhile.
Routine GachaTop::ReloadProc() {
    const InputHold hold;
    co_yield Load();
    co_yield CommonLoadProc();
}

void GachaTop::OnTabButtonPressed(int index) {
    selectTabIndex = std::size_t(index);
    ShowTab();
}

void GachaTop::OnClickRate() {
    std::vector<GashaInfo> open;
    std::ranges::copy_if(gashaInfoList, std::back_inserter(open),
                         [this](const GashaInfo& info) { return info.gashaSeriesId == Selected().ID(); });
    OpenDialog<GashaCharacterListPopup>([open](GashaCharacterListPopup& popup) { popup.Setup(open); });
}

void GachaTop::OnClickPickup() {
    if (auto featured = FeaturedIn(Selected()); !featured.empty() && !IsNewPlayer())
        CharacterDetailed::OpenPickup(std::move(featured));
}

void GachaTop::OnClickDetail() {
    Act(InformationDetail::OpenProc(Selected().info_uri));
}

void GachaTop::OnClickDownLeft() {
    WebViewPopup::OpenCommercialTransaction();
}

void GachaTop::OnClickDownRight() {
    WebViewPopup::OpenFundSettlement();
}

void GachaTop::Dispose() {
    AssetHolderRoot::Instance()->gachaHolder->DisposeAll(true);
    SceneBase::Dispose();
}
