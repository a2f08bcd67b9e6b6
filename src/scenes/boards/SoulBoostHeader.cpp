#include "scenes/boards/SoulBoostHeader.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "scenes/boards/SoulBoostBoard.hpp"

namespace {

NvBoostTempData& Temp() {
    return *NvBoostTempData::Instance();
}

}

void SoulBoostBoardIcon::Setting(const BoostInfo& board, Color color, bool isSelected, Callback selectBoardEvent) {
    const int percent = board.GetReleaseFlagCount() * 100 / BoostInfo::PANEL_COUNT;
    Kite->color = color;
    ProgressText->SetText(Localized("CMN_0404", {percent}));
    Chosen->SetActive(isSelected);
    CompleteBadge->SetActive(percent == 100);
    Button->AddOnClickEvent(std::move(selectBoardEvent));
}

void SoulBoostHeader::Setup(const SoulBoostBoard& board) {
    const auto& classes = Temp().CurrentUnit().boost;
    ClassName->SetText(BoostFunction::GetClassName(Temp().SelectClassId));
    PanelCount->SetText(Localized("BST_0002") + Format(" {0}/{1}", {Temp().CurrentInfo().GetReleaseFlagCount(),
                                                                    SoulBoostBoardIcon::BoostInfo::PANEL_COUNT}));
    for (const auto& arrow : ArrowButton)
        arrow->GetGameObject().SetActive(classes.size() > 1);
    std::int32_t classId = 0;
    icons.Show(BoardIcon, classes, [&](SoulBoostBoardIcon& icon, const auto& info) {
        classId++;
        icon.Setting(info, board.ColorOf(classId), classId == Temp().SelectClassId,
                     Bound(this, [this, classId] { Select(classId); }));
    });
}

void SoulBoostHeader::Turn(int way) {
    const auto classes = std::int32_t(Temp().CurrentUnit().boost.size());
    Select((Temp().SelectClassId - 1 + way + classes) % classes + 1);
}

void SoulBoostHeader::Select(std::int32_t classId) {
    if (classId == Temp().SelectClassId)
        return;
    Temp().SelectClassId = classId;
    selectBoardEvent();
}
