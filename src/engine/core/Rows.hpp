#pragma once

#include "engine/core/Instantiate.hpp"

#include <vector>

/// The rows of a list: copies of an object of the scene that stays hidden itself.
template <class T>
class Rows {
public:
    /// Shows as many rows as there are items, and fills each. Rows that are no longer needed are only hidden.
    template <class Items, class Fill>
    void Show(const Ref<T>& original, const Items& items, Fill&& fill) {
        original->GetGameObject().SetActive(false);
        std::erase_if(rows, [](const Ref<T>& row) { return !row; });
        std::size_t shown = 0;
        for (const auto& item : items) {
            if (shown == rows.size())
                rows.push_back(&Instantiate(*original, *original->GetGameObject().Parent()));
            rows[shown]->GetGameObject().SetActive(true);
            fill(*rows[shown++], item);
        }
        for (std::size_t i = shown; i < rows.size(); i++)
            rows[i]->GetGameObject().SetActive(false);
    }

    const std::vector<Ref<T>>& All() const { return rows; }

private:
    std::vector<Ref<T>> rows;
};
