#include "shell/chrome/MissionNotice.hpp"

#include "requests/MissionManager.hpp"
#include "rules/missions/MissionFunction.hpp"

void MissionNotice::PoolItem(const std::vector<std::int32_t>& missionIds) {
    pool.insert(pool.end(), missionIds.begin(), missionIds.end());
}

void MissionNotice::Show() {
    if (!isShow && !pool.empty())
        StartCoroutine(Notice());
}

void MissionNotice::Hide() {
    StopAllCoroutines();
    MainGroup->alpha = 0;
    isShow = false;
}

void MissionNotice::ForceStop() {
    Hide();
    pool.clear();
}

void MissionNotice::PoolClear() {
    if (!isShow)
        pool.clear();
}

Routine MissionNotice::Notice() {
    isShow = true;
    const Finally ended([this] { isShow = false; });
    MainAnimation->GetGameObject().SetActive(true);
    while (!pool.empty()) {
        const std::int32_t missionId = pool.front();
        bool isKnown = false; // a mission that new tables lack is left out
        Guard("banner of mission " + std::to_string(missionId), [&] {
            NoticeShow(missionId);
            isKnown = true;
        });
        if (isKnown) {
            MainGroup->alpha = 1;
            MainAnimation->Play("in");
            co_yield NextFrame;
            while (MainAnimation->AnimatorIsPlaying())
                co_yield NextFrame;
            co_yield Seconds{BANNER_WAIT_TIME};
        }
        pool.erase(pool.begin());
        if (isKnown) {
            MainAnimation->Play("out");
            co_yield NextFrame;
            while (MainAnimation->AnimatorIsPlaying())
                co_yield NextFrame;
            MainGroup->alpha = 0;
        }
    }
}

void MissionNotice::NoticeShow(std::int32_t missionId) {
    const auto set = MissionFunction::GetMissionSetData(MissionFunction::GetMissionData(missionId)->mission_set_id);
    TitleText->SetText(MissionFunction::GetMissionDetail(missionId));
    const std::array backgrounds{&BannerObject.begginer_object, &BannerObject.normal_object, &BannerObject.event_object,
                                 &BannerObject.daily_object}; // by MissionType
    for (std::size_t i = 0; i < backgrounds.size(); i++)
        (*backgrounds[i])->alpha = int(i) == set->mission_type ? 1.0f : 0.0f;
}
