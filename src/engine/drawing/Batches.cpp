#include "engine/drawing/Batches.hpp"

#include <algorithm>
#include <ranges>

namespace {

bool Overlap(const Rect& a, const Rect& b) {
    return a.min.x < b.Max().x && b.min.x < a.Max().x && a.min.y < b.Max().y && b.min.y < a.Max().y;
}

bool IsUnder(const Batch& batch, const Rect& bounds) {
    return Overlap(batch.bounds, bounds) && std::ranges::any_of(batch.pictures, [&](const DrawnPicture* other) {
               return Overlap(other->bounds, bounds);
           });
}

/// The first batch that the picture can join, so that the later ones stay free for what lies over it.
Batch* FindBatch(std::vector<Batch>& batches, const DrawnPicture& picture) {
    constexpr std::size_t FARTHEST = 16; // looking on would take longer than a call
    Batch* first = nullptr;
    for (Batch& batch : batches | std::views::reverse | std::views::take(FARTHEST)) {
        if (batch.state == picture.state && picture.state.opacity >= 1)
            first = &batch;
        if (IsUnder(batch, picture.bounds))
            break;
    }
    return first;
}

Rect Around(const Rect& a, const Rect& b) {
    const Vector2 low{std::min(a.min.x, b.min.x), std::min(a.min.y, b.min.y)};
    const Vector2 high{std::max(a.Max().x, b.Max().x), std::max(a.Max().y, b.Max().y)};
    return {low, high - low};
}

}

std::vector<Batch> MakeBatches(const std::vector<DrawnPicture>& pictures) {
    std::vector<Batch> batches;
    for (const DrawnPicture& picture : pictures) {
        Batch* batch = FindBatch(batches, picture);
        if (!batch)
            batch = &batches.emplace_back(picture.state, picture.bounds, std::vector<const DrawnPicture*>());
        batch->bounds = Around(batch->bounds, picture.bounds);
        batch->pictures.push_back(&picture);
    }
    return batches;
}
