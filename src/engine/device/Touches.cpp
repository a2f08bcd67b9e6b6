#include "engine/device/Touches.hpp"

#include <algorithm>

void Touches::Press(int fingerId, Vector2 position) {
    told.push_back({fingerId, position, TouchPhase::Began});
}

void Touches::Move(int fingerId, Vector2 position) {
    told.push_back({fingerId, position, TouchPhase::Moved});
}

void Touches::Release(int fingerId) {
    told.push_back({fingerId, {}, TouchPhase::Ended});
}

void Touches::CancelAll() {
    for (const Touch& touch : now)
        told.push_back({touch.fingerId, {}, TouchPhase::Canceled});
}

void Touches::BeginFrame() {
    std::erase_if(now, [](const Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
    });
    for (Touch& touch : now)
        touch.phase = TouchPhase::Stationary;
    const std::vector<Told> news = std::move(told);
    told.clear();
    for (const Told& one : news)
        Apply(one);
}

void Touches::Apply(const Told& news) {
    const auto touch = std::ranges::find(now, news.fingerId, &Touch::fingerId);
    const bool isNew = touch == now.end();
    if (isNew && news.phase == TouchPhase::Began && (isMultiTouch || now.empty()))
        now.push_back({news.fingerId, news.position, news.phase});
    if (isNew)
        return;
    // A finger that came down or left in this frame already tells the rest in the next one.
    const bool isDecided = touch->phase == TouchPhase::Began || touch->phase == TouchPhase::Ended;
    if (isDecided && news.phase != TouchPhase::Moved)
        return told.push_back(news);
    if (news.phase == TouchPhase::Moved)
        touch->position = news.position;
    if (!isDecided)
        touch->phase = news.phase;
}
