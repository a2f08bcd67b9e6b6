#pragma once

#include "rules/gacha/GashaRates.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Whom a draw may bring, how many of his letters, and how often.
class GashaRateItem : public IconBase {
public:
    Ref<Image> face;
    Ref<TextExpansion> NameLabel, NumLabel, RateLabel;
    FIELDS_OF(IconBase, face, NameLabel, NumLabel, RateLabel)

    void Setting(const GashaRates::Row& row);
};

/// Tells what a series can give, and with what odds.
class GashaCharacterListPopup : public SceneBase {
public:
    static constexpr const char* TAG = "GashaCharacterListPopup";

    Ref<TextExpansion> nameText, termText, pageText, attentionText;
    std::array<Ref<ButtonExpansion>, 2> pageArrows;
    Ref<DotPagenation> dots;
    Ref<TabButtonGroup> choiceTabs; // where a page has two tables
    std::array<Ref<TextExpansion>, 2> choiceTexts;
    std::array<Ref<TextExpansion>, 3> sumTexts; // by how rare the characters are
    Ref<IconScrollList> scrollList;
    FIELDS_OF(SceneBase, nameText, termText, pageArrows, pageText, dots, choiceTabs, choiceTexts, attentionText,
              sumTexts, scrollList)
    OPERATIONS(TurnPage, OnChoice)

    /// In the opener's onLoad, with all packs of one series that are open.
    void Setup(std::vector<Zephyk::Api::GashaInfo> newOpen) { open = std::move(newOpen); }
    using SceneBase::Setting;
    Routine Load() override;

    /// The table that the list shows; nothing when there is none.
    const GashaRates::Choice* Shown() const;
    void TurnPage(int count);
    void OnChoice(int choice);

protected:
    void DoneStart() override;

private:
    void ShowPage();

    std::vector<Zephyk::Api::GashaInfo> open;
    std::vector<GashaRates::Page> pages;
    int currentPage = 0, currentChoice = 0;
};
