#include "shell/widgets/ScrollBanner.hpp"

void ScrollBannerItem::SetBadge(int num) {
    if (badgeObject)
        badgeObject->SetActive(num > 0);
    if (badgeNum)
        badgeNum->SetText(std::to_string(num));
}

void ScrollBanner::Setting(int page, int count, std::function<std::string(int)> getSprite) {
    dataCount = count;
    currentIndex = -1;
    getSpriteFunc = std::move(getSprite);
    GetGameObject().Get<CanvasGroup>()->alpha = count > 0 ? 1 : 0;
    SetActive(count > 0);
    if (count < 1)
        return;
    InfiniteScroll& row = Row();
    row.onUpdateItem = Bound(this, [this](int number, GameObject& object) { FillItem(number, object); });
    row.Initialize(count == 1 ? 1 : 0);
    scrollRect->Initialized();
    scrollRect->SetIndex(page);
    row.LateUpdate();                   // so that the page in the middle is there
    scrollRect->horizontal = count > 1; // a single banner rests
    for (const Maybe<ButtonExpansion>& button : {row.leftButton, row.rightButton})
        if (button)
            button->GetGameObject().SetActive(count > 1);
}

void ScrollBanner::FillItem(int number, GameObject& object) {
    ScrollBannerItem& item = *object.Get<ScrollBannerItem>();
    const int index = IndexOf(number);
    item.bannerImage->sprite = getSpriteFunc(index);
    item.SetBadge(getBadgeNum ? getBadgeNum(index) : 0);
    item.button->AddOnClickEvent(Bound(this, [this, &object] { OnBannerPressed(object); }));
}

void ScrollBanner::OnBannerPressed(GameObject& object) {
    if (const float difference = Row().GetDifference(object); difference != 0)
        scrollRect->Move(difference);
    else
        OnClickEvent(currentIndex);
}

void ScrollBanner::LateUpdate() {
    if (dataCount < 1)
        return;
    const int index = IndexOf(Row().CenterNumber());
    if (std::exchange(currentIndex, index) == index)
        return;
    if (dotPagenation)
        dotPagenation->Setup(index, dataCount);
    PageChangeUpdateEvent(index);
}

void ScrollBanner::UpdateBadge() {
    if (dataCount > 0)
        Row().GetCenterObject().Get<ScrollBannerItem>()->SetBadge(getBadgeNum ? getBadgeNum(currentIndex) : 0);
}
