#include "scenes/gacha/GashaCharacterListPopup.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/TimeFunction.hpp"
#include "data/texts/PeriodText.hpp"
#include "hud/HudParameter.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "shell/util/Utility.hpp"

void GashaRateItem::Setting(const GashaRates::Row& row) {
    face->sprite = HudParameter::GetFace(CharacterParameterGenerator::Property(row.characterId)->character_asset_name);
    NameLabel->SetText(row.name);
    NumLabel->SetText(Localized("CMN_0543", {Utility::NumberText(row.itemNum)}));
    RateLabel->SetText(GashaRates::PercentText(row.percent));
}

Routine GashaCharacterListPopup::Load() {
    pages = GashaRates::PagesOf(open);
    currentPage = int(std::min(GashaRates::FirstPage(open), std::max<std::size_t>(pages.size(), 1) - 1));
    const auto series = open.empty() ? nullptr : gasha_series::GetData(open[0].gashaSeriesId);
    const bool isLimited = series && series->end_date_display_flag != 0;
    nameText->SetText(series ? GashaFunction::GetGashaSeriesName(*series) : "");
    termText->SetText("");
    if (isLimited)
        Guard("term of a series", [&] {
            termText->SetText(PeriodText(TimeFunction::GetString(series->begin_date, true),
                                         TimeFunction::GetString(series->end_date, true)));
        });
    ShowPage();
    co_return;
}

void GashaCharacterListPopup::DoneStart() {
    SceneBase::DoneStart();
    SetBack();
}

void GashaCharacterListPopup::TurnPage(int count) {
    currentPage = (currentPage + count + int(pages.size())) % int(pages.size());
    ShowPage();
}

void GashaCharacterListPopup::ShowPage() {
    const GashaRates::Page page = pages.empty() ? GashaRates::Page() : pages[std::size_t(currentPage)];
    pageText->SetText(page.name);
    for (const Ref<ButtonExpansion>& arrow : pageArrows)
        arrow->GetGameObject().SetActive(pages.size() > 1);
    dots->Setup(currentPage, int(pages.size()));
    const bool isChoice = page.choices.size() > 1;
    choiceTabs->GetGameObject().SetActive(isChoice);
    for (std::size_t i = 0; isChoice && i < choiceTexts.size(); i++)
        choiceTexts[i]->SetText(page.choices[i].name);
    choiceTabs->Setup(int(page.first));
    OnChoice(int(page.first));
}

const GashaRates::Choice* GashaCharacterListPopup::Shown() const {
    const bool isAny = !pages.empty() && !pages[std::size_t(currentPage)].choices.empty();
    return isAny ? &pages[std::size_t(currentPage)].choices.at(std::size_t(currentChoice)) : nullptr;
}

void GashaCharacterListPopup::OnChoice(int choice) {
    currentChoice = choice;
    const GashaRates::Choice* const shown = Shown();
    const std::vector<GashaRates::Row> rows = shown ? GashaRates::RowsOf(shown->table) : std::vector<GashaRates::Row>();
    const std::array<double, 3> sums = GashaRates::SumsOf(rows);
    attentionText->SetText(shown ? GashaRates::AttentionOf(*shown) : "");
    for (std::size_t i = 0; i < sums.size(); i++)
        sumTexts[i]->SetText(GashaRates::PercentText(sums[i]));
    scrollList->Show<GashaRateItem>(rows, [](GashaRateItem& item, const GashaRates::Row& row) { item.Setting(row); });
}
