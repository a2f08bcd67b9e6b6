#pragma once

#include "shell/widgets/Badge.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/IconBase.hpp"
#include "shell/widgets/SnapScrollRect.hpp"

#include <functional>

/// A banner of the carousel.
class ScrollBannerItem : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<Image> bannerImage;
    Maybe<GameObject> badgeObject;
    Maybe<TextExpansion> badgeNum;
    FIELDS_OF(IconBase, button, bannerImage, badgeObject, badgeNum)

    /// None for 0 and less.
    void SetBadge(int num);
};

/// Banners that go round and round. A tap on one at the side brings it to the middle, one on that in the middle chooses
/// it.
class ScrollBanner : public Component {
public:
    Ref<SnapScrollRect> scrollRect;
    Maybe<DotPagenation> dotPagenation;
    FIELDS(scrollRect, dotPagenation)

    CallbackOf<int> PageChangeUpdateEvent, OnClickEvent;

    void MadeUp() { GetGameObject().Add<CanvasGroup>(); }
    /// Begins anew with so many banners; the function names the picture of each.
    void Setting(int page, int count, std::function<std::string(int)> getSprite);
    void SetGetBadgeNum(std::function<int(int)> function) { getBadgeNum = std::move(function); }
    void SetBeginDragEvent(Callback action) { scrollRect->beginDragEvent = std::move(action); }
    void SetEndDragEvent(Callback action) { scrollRect->endDragEvent = std::move(action); }
    void SetEndScrollEvent(Callback action) { scrollRect->endScrollEvent = std::move(action); }

    void LateUpdate() override;
    /// Of the banner in the middle.
    void UpdateBadge();
    /// Whether it takes touches.
    void SetActive(bool value) { GetGameObject().Get<CanvasGroup>()->blocksRaycasts = value; }
    bool IsDrag() const { return scrollRect->IsDragging(); }
    int CurrentIndex() const { return currentIndex; }

private:
    InfiniteScroll& Row() const { return *scrollRect->GetInfinityScroll(); }
    int IndexOf(int number) const { return (number % dataCount + dataCount) % dataCount; }
    void FillItem(int number, GameObject& object);
    void OnBannerPressed(GameObject& object);

    int dataCount = 0, currentIndex = -1;
    std::function<std::string(int)> getSpriteFunc;
    std::function<int(int)> getBadgeNum;
};
