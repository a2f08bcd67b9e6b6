#include "scenes/missions/MissionListUserInfoArea.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/FrameClock.hpp"
#include "scenes/missions/MissionSparkingRewardListDialog.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

/// The points at which a level begins and ends. The highest has no end.
struct LevelSpan {
    std::int32_t level = 1;
    std::int64_t begin = 0, end = -1;

    explicit LevelSpan(std::int64_t points) {
        for (const sparking_point_master& row : sparking_point_master::data()) {
            end = row.need_sparking_point;
            if (points < end)
                return;
            level++;
            begin = std::exchange(end, -1);
        }
    }
    float Part(std::int64_t points) const {
        return end < 0
                   ? 1
                   : static_cast<float>(points - begin) / static_cast<float>(std::max<std::int64_t>(end - begin, 1));
    }
};

}

void MissionListUserInfoArea::Init() {
    Show(Player().common.totalUserExp);
}

void MissionListUserInfoArea::OnSpListButton() {
    MissionSparkingRewardListDialog::Open();
}

void MissionListUserInfoArea::Show(std::int64_t points) {
    const LevelSpan span(points);
    shownPoints = points;
    lv->SetText(std::to_string(span.level));
    nextText->GetGameObject().SetActive(span.end >= 0);
    nextMissionPt->SetText(span.end < 0 ? "–" : Utility::NumberText(span.end - points));
    missionPtGauge->SetGageValue(span.Part(points));
}

Routine MissionListUserInfoArea::Rise() {
    constexpr float SECONDS = 1; // for each level
    const std::int64_t points = Player().common.totalUserExp;
    while (shownPoints < points) {
        const LevelSpan span(shownPoints);
        if (span.end < 0)
            co_return Show(points); // at the top nothing moves
        const std::int64_t from = shownPoints, to = std::min(span.end, points);
        for (float passed = 0; passed < SECONDS; passed += Clock().DeltaTime()) {
            const auto shown = from + static_cast<std::int64_t>(static_cast<float>(to - from) * passed / SECONDS);
            nextMissionPt->SetText(Utility::NumberText(span.end - shown));
            missionPtGauge->SetGageValue(span.Part(shown));
            co_yield NextFrame;
            if (Utility::IsTouchRelease())
                co_return Show(points);
        }
        Show(to);
    }
}
