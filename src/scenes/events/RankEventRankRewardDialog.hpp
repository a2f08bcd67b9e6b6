#pragma once

#include "engine/core/Rows.hpp"
#include "protocol/api/Rewards.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

/// What the player gets for his place in a ranking event.
class RankEventRankRewardDialog : public DialogBase {
public:
    static constexpr const char* TAG = "RankEventRankRewardDialog";

    Ref<TextExpansion> rankEventNameText, rankEventTermText, rankingText;
    Ref<ItemIcon> itemPrototype;
    FIELDS_OF(DialogBase, rankEventNameText, rankEventTermText, rankingText, itemPrototype)

    void Setup(const std::vector<Zephyk::Api::RewardResult>& rewards, std::int32_t rankNum, std::int32_t rankPercentNum,
               bool isDaily);

private:
    Rows<ItemIcon> items;
};
