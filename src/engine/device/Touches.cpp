#include "engine/device/Touches.hpp"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {

bool IsOver(const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
}

}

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
    std::vector<int> fingers;
    std::ranges::transform(now, std::back_inserter(fingers), &Touch::fingerId);
    std::ranges::transform(told, std::back_inserter(fingers), &Told::fingerId); // may only just come down
    for (const int fingerId : fingers)
        told.push_back({fingerId, {}, TouchPhase::Canceled});
}

void Touches::BeginFrame() {
    std::erase_if(now, IsOver);
    for (Touch& touch : now)
        touch.phase = TouchPhase::Stationary;
    for (const Told& news : std::exchange(told, {}))
        Apply(news);
}

bool Touches::IsTouched() const {
    return !std::ranges::all_of(now, IsOver);
}

void Touches::Apply(const Told& news) {
    const auto touch = std::ranges::find(now, news.fingerId, &Touch::fingerId);
    if (touch == now.end()) {
        if (news.phase == TouchPhase::Began && (isMultiTouch || !IsTouched()))
            now.push_back({news.fingerId, news.position, news.phase});
        return;
    }
    // A finger that came down or left in this frame tells the rest in the next one.
    if (touch->phase == TouchPhase::Began || IsOver(*touch))
        return told.push_back(news);
    const bool isEndLost = news.phase == TouchPhase::Began;
    if (isEndLost)
        told.push_back(news);
    if (news.phase == TouchPhase::Moved)
        touch->position = news.position;
    touch->phase = isEndLost ? TouchPhase::Canceled : news.phase;
}
