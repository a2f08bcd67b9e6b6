#include "scenes/gacha/GachaPacks.hpp"

#include "engine/core/Instantiate.hpp"
#include "rules/gacha/GashaFunction.hpp"

#include <algorithm>

void GachaPacks::Awake() {
    for (Ref<GachaTopInfoItem>& one : panels)
        one = &Instantiate(panel, GetGameObject());
}

void GachaPacks::Show(const gasha_series& series, const std::vector<Zephyk::Api::GashaInfo>& open, const Draw& draw) {
    std::vector<std::pair<gasha_pack, Zephyk::Api::GashaInfo>> offers;
    for (const Zephyk::Api::GashaInfo& info : open)
        if (const auto pack = gasha_pack::GetData(info.gashaPackId); pack && info.gashaSeriesId == series.ID())
            offers.emplace_back(*pack, info);
    std::ranges::stable_partition(offers, [](const auto& offer) { return offer.first.gasha_pack_type == 0; });
    const bool isRoom = offers.size() <= panels.size();
    for (std::size_t i = 0; i < panels.size(); i++) {
        panels[i]->GetGameObject().SetActive(isRoom && i < offers.size());
        if (!isRoom || i >= offers.size())
            continue;
        const auto& [pack, info] = offers[i];
        panels[i]->Setup(series, pack, info);
        panels[i]->gashaButton->AddOnClickEvent(Free([draw, offer = offers[i]] { draw(offer.first, offer.second); }));
        panels[i]->omakeButton->AddOnClickEvent(Free([id = pack.reward_pack_id] { GashaFunction::GoOmake(id); }));
    }
}
