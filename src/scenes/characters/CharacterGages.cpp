#include "scenes/characters/CharacterGages.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/master/ExpectRow.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

using Generator = CharacterParameterGenerator;

/// Where an amount lies between a level and the next one.
struct Progress {
    std::shared_ptr<const exp_master> now, next; // there is none after the last
    std::int64_t exp;

    Progress(std::int32_t characterId, std::int64_t amount)
        : exp(std::min<std::int64_t>(amount, Generator::GetMaxLvExpMaster(characterId)->exp_num)) {
        now = ExpectRow(Generator::GetExpMaster(characterId, exp), characterId, "想定外のキャラID:{0}");
        next = now->exp_num < Generator::GetMaxLvExpMaster(characterId)->exp_num
                   ? Generator::GetExpMaster(characterId, exp, true)
                   : nullptr;
    }

    bool IsAtEnd() const { return !next; }
    std::int64_t Way() const { return next->exp_num - now->exp_num; }
    std::int64_t Rest() const { return next->exp_num - exp; }
    float Part() const { return IsAtEnd() ? 1 : static_cast<float>(exp - now->exp_num) / static_cast<float>(Way()); }
};

}

void CharacterExpGageController::ShowRest(std::int64_t rest) {
    expGaugeText->SetText("NEXT " + Utility::NumberText(rest));
}

void CharacterExpGageController::SetupExpGage(std::int32_t characterId, std::int64_t exp) {
    StopGage();
    const Progress shown(characterId, exp);
    dispExp = shown.exp;
    gauge->SetGageValue(shown.Part());
    if (shown.IsAtEnd())
        expGaugeText->SetText("");
    else
        ShowRest(shown.Rest());
    GeneralRoot::Instance()->StopSe(SystemSound::sys_result_pve_exp);
}

void CharacterExpGageController::SetupExpGage(std::int32_t characterId, std::int64_t beforeExp, std::int64_t afterExp,
                                              Callback callback, CallbackOf<int> levelup) {
    SetupExpGage(characterId, beforeExp);
    updateGageCoroutine =
        StartCoroutine(GrowProc(characterId, beforeExp, afterExp, std::move(callback), std::move(levelup)));
}

Routine CharacterExpGageController::GrowProc(std::int32_t characterId, std::int64_t before, std::int64_t after,
                                             Callback callback, CallbackOf<int> levelup) {
    Progress now(characterId, before);
    const Progress end(characterId, after);
    const float seconds = gageUpdateTime / static_cast<float>(end.now->chara_level - now.now->chara_level + 1);
    while (!now.IsAtEnd()) {
        const bool isLast = now.now->chara_level == end.now->chara_level;
        const std::int64_t way = now.Way();
        co_yield UpdateGage(isLast ? end.Part() : 1, seconds, [this, way](float part) {
            ShowRest(way - static_cast<std::int64_t>(static_cast<float>(way) * part));
        });
        if (isLast)
            break;
        now = Progress(characterId, now.next->exp_num);
        dispExp = now.exp;
        gauge->SetGageValue(0);
        GeneralRoot::Instance()->PlaySe(SystemSound::LevelUp);
        levelup(now.now->chara_level);
    }
    updateGageCoroutine = {}; // it ends by itself
    SetupExpGage(characterId, after);
    callback();
}

void CharacterExpGageController::SetupAddExpGage(std::int32_t characterId, std::int64_t beforeExp,
                                                 std::int64_t afterExp) {
    const Progress before(characterId, beforeExp), after(characterId, afterExp);
    const bool isSameLevel = before.now->chara_level == after.now->chara_level;
    StopGage();
    dispExp = after.exp;
    if (!addExpGauge || after.IsAtEnd())
        gauge->SetGageValue(after.Part());
    else
        gauge->SetGageValue(isSameLevel ? before.Part() : 0);
    if (addExpGauge)
        addExpGauge->SetGageValue(after.IsAtEnd() ? 0 : after.Part());
    if (expGaugeTitleObject)
        expGaugeTitleObject->SetActive(!after.IsAtEnd());
    if (after.IsAtEnd())
        expGaugeText->SetText("");
    else
        ShowRest(after.Rest());
}

void CharacterExpGageController::SkipExpGage(std::int32_t characterId, std::int64_t afterExp, Callback levelup) {
    const int shownLevel = Progress(characterId, dispExp).now->chara_level;
    SetupExpGage(characterId, afterExp);
    if (Progress(characterId, afterExp).now->chara_level > shownLevel)
        levelup();
}

void CharacterShardGageController::ShowCount(std::int32_t shard, std::int32_t obtain) {
    shardText->SetText(std::to_string(shard) + " / " + std::to_string(obtain));
}

void CharacterShardGageController::SetupGage(std::int32_t shard, std::int32_t obtainShard) {
    StopGage();
    gauge->SetGageValue(static_cast<float>(shard) / static_cast<float>(std::max(obtainShard, 1)));
    ShowCount(shard, obtainShard);
}

void CharacterShardGageController::SetupGage(std::int32_t beforeShard, std::int32_t afterShard,
                                             std::int32_t obtainShard, Callback callback) {
    SetupGage(std::min(beforeShard, obtainShard), obtainShard);
    updateGageCoroutine = StartCoroutine(FillProc(std::min(afterShard, obtainShard), obtainShard, std::move(callback)));
}

Routine CharacterShardGageController::FillProc(std::int32_t after, std::int32_t obtain, Callback callback) {
    const float part = static_cast<float>(after) / static_cast<float>(std::max(obtain, 1));
    co_yield UpdateGage(part, gageUpdateTime, [this, obtain](float shown) {
        ShowCount(static_cast<std::int32_t>(static_cast<float>(obtain) * shown), obtain);
    });
    ShowCount(after, obtain);
    callback();
}
