#pragma once

#include "shell/widgets/CommonGageController.hpp"
#include "shell/widgets/TextExpansion.hpp"

struct exp_master;

/// How far a character is from its next level.
class CharacterExpGageController : public CommonGageController {
public:
    Maybe<GameObject> expGaugeTitleObject;
    Ref<TextExpansion> expGaugeText;
    Maybe<CommonGage> addExpGauge; // what training would add
    FIELDS_OF(CommonGageController, expGaugeTitleObject, expGaugeText, addExpGauge)

    void SetupExpGage(std::int32_t characterId, std::int64_t exp);
    /// Level by level; `levelup` gets each new one. The time is shared out among them.
    void SetupExpGage(std::int32_t characterId, std::int64_t beforeExp, std::int64_t afterExp, Callback callback = {},
                      CallbackOf<int> levelup = {});
    /// Before it is certain.
    void SetupAddExpGage(std::int32_t characterId, std::int64_t beforeExp, std::int64_t afterExp);
    /// Shows the end at once. `levelup` runs when a level is passed that was not shown yet.
    void SkipExpGage(std::int32_t characterId, std::int64_t afterExp, Callback levelup = {});

private:
    Routine GrowProc(std::int32_t characterId, std::int64_t before, std::int64_t after, Callback callback,
                     CallbackOf<int> levelup);
    void ShowRest(std::int64_t rest);

    std::int64_t dispExp = 0; // that of the level that is shown
};

/// How many of the shards there are that the next rank takes.
class CharacterShardGageController : public CommonGageController {
public:
    Ref<TextExpansion> shardText;
    FIELDS_OF(CommonGageController, shardText)

    void SetupGage(std::int32_t shard, std::int32_t obtainShard);
    void SetupGage(std::int32_t beforeShard, std::int32_t afterShard, std::int32_t obtainShard, Callback callback = {});

private:
    Routine FillProc(std::int32_t after, std::int32_t obtain, Callback callback);
    void ShowCount(std::int32_t shard, std::int32_t obtain);
};
