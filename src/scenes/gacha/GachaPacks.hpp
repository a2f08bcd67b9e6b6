#pragma once

#include "engine/core/Callback.hpp"
#include "engine/loading/Template.hpp"
#include "scenes/gacha/GachaTopInfoItem.hpp"

#include <array>

/// The ways to draw from a series that are open now, side by side.
class GachaPacks : public Component {
public:
    using Draw = CallbackOf<const gasha_pack&, const Zephyk::Api::GashaInfo&>;

    Template<GachaTopInfoItem> panel{"GachaTopInfoItem"};
    FIELDS(panel)

    void Awake() override;
    std::array<Ref<GachaTopInfoItem>, 2> panels; // left and right

    /// `open` may hold those of other series, too. `draw` is what a tap on a price does.
    void Show(const gasha_series& series, const std::vector<Zephyk::Api::GashaInfo>& open, const Draw& draw);
};
