#include "devtools/DebugBattleRecord.hpp"

#include "engine/format/Format.hpp"

namespace {

using View = DebugBattleRecord::RecordViewType;
using enum Stats::Counter;

bool Shows(View type, View all, View one) {
    return type == all || type == one;
}

/// A headline, then groups of lines with a gap after each.
class Block {
public:
    explicit Block(const std::string& heading) : text("\n【" + heading + "】\n\n") {}

    Block& Line(const std::string& format, std::vector<FormatValue> values) {
        text += Format(format, std::move(values)) + "\n";
        return *this;
    }
    Block& Gap() {
        text += "\n";
        return *this;
    }
    const std::string& Text() const { return text; }

private:
    std::string text;
};

std::string DamageBlock(const Stats::Manager& stats, const std::string& heading, const std::string& kind,
                        Stats::Counter damage, Stats::Counter slipDamage) {
    return Block(heading)
        .Line("最大" + kind + "ダメージ数:{0}", {stats.GetMax(damage)})
        .Line("合計" + kind + "ダメージ数:{0}", {stats.GetCount(damage)})
        .Gap()
        .Line("最大" + kind + "スリップダメージ数:{0}", {stats.GetMax(slipDamage)})
        .Line("合計" + kind + "スリップダメージ数:{0}", {stats.GetCount(slipDamage)})
        .Gap()
        .Text();
}

std::string CountBlock(const Stats::Manager& stats, const std::string& heading,
                       const std::vector<std::pair<std::string, Stats::Counter>>& counters) {
    Block block(heading);
    for (const auto& [name, counter] : counters)
        block.Line(name + ":{0}", {stats.GetCount(counter)}).Gap();
    return block.Text();
}

std::string SlotBlock(const std::string& heading, const std::string& format, const std::function<int(int)>& valueOf) {
    Block block(heading);
    for (int slot = 0; slot < RankEventPointInfo::SLOTS; slot++)
        block.Line(format, {slot + 1, valueOf(slot)});
    return block.Text();
}

}

void DebugBattleRecord::SetUpScene() {
    SceneBase::SetUpScene();
    player = DeveloperState::Instance().PlayerBattleResultData();
    enemy = DeveloperState::Instance().EnemyBattleResultData();
    teamSelect->options = {"Player", "Enemy"};
    teamSelect->SetValue(int(TeamType::Player));
    DetailsSelect->options = {"統計:全結果",     "統計:ダメージ",  "統計:発生数",      "統計:daz",
                              "イベント:全結果", "イベント：取得", "イベント：スコア", "イベント：特攻"};
    DetailsSelect->SetValue(int(RecordViewType::BS_Damage));
    Show(0);
}

void DebugBattleRecord::Show(std::size_t match) {
    const std::size_t count = std::max(player.size(), enemy.size());
    const bool isPlayer = TeamType(teamSelect->Value()) == TeamType::Player;
    const auto& log = isPlayer ? player : enemy;
    const auto type = RecordViewType(DetailsSelect->Value());
    currentMatchIndex = match;
    matchMessage->SetText(Format("{0}試合前の記録", {std::int64_t(match + 1)}));
    if (match >= log.size())
        recordViewText->SetText("");
    else if (type < RecordViewType::RE_All)
        recordViewText->SetText(GetStatsLog(log[match].statsManager, type));
    else if (isPlayer)
        recordViewText->SetText(GetRankEventPointLog(log[match].rankEventPointInfo, type));
    else
        recordViewText->SetText("敵のイベントランキングデータは存在しません");
    previousMatchButton->GetGameObject().SetActive(match > 0);
    nextMatchButton->GetGameObject().SetActive(match + 1 < count);
}

std::string DebugBattleRecord::GetStatsLog(const Stats::Manager& stats, RecordViewType type) {
    std::string text;
    if (Shows(type, View::BS_All, View::BS_Damage))
        text += DamageBlock(stats, "与ダメージ記録", "与", SentDamage, SentSlipDamage) +
                DamageBlock(stats, "被ダメージ記録", "被", ReceivedDamage, ReceivedSlipDamage);
    if (Shows(type, View::BS_All, View::BS_Occurred))
        text += CountBlock(
            stats, "発生数記録",
            {{"クリティカル発生数", OccurredCritical}, {"Weak発生数", OccurredWeak}, {"Resist発生数", OccurredResist}});
    if (Shows(type, View::BS_All, View::BS_ConsumptionCosmo))
        text += CountBlock(stats, "dazの消費記録",
                           {{"dazAの消費量", ConsumptionCosmoA},
                            {"dazBの消費量", ConsumptionCosmoB},
                            {"dazCの消費量", ConsumptionCosmoC}});
    return text;
}

std::string DebugBattleRecord::GetRankEventPointLog(const RankEventPointInfo& points, RecordViewType type) {
    std::string text;
    if (Shows(type, View::RE_All, View::RE_Point))
        text += SlotBlock("取得ポイントの記録", "スコア{0}の「獲得ポイント」:{1}",
                          [&](int slot) { return points.GetPoint(slot); }) +
                Format("「獲得ポイント」の合計値(スコア特攻の増加量込み):{0}\n", {points.GetTotalPoint()});
    if (Shows(type, View::RE_All, View::RE_Score))
        text += SlotBlock("結果値の記録", "スコア{0}の「結果値」:{1}", [&](int slot) { return points.GetScore(slot); });
    if (Shows(type, View::RE_All, View::RE_Buff))
        text += SlotBlock("スコア特攻の記録", "スコア{0}の獲得ポイントの「スコア特効」の増加量:{1}",
                          [&](int slot) { return points.GetBuff(slot); }) +
                Format("スコア特効の増加量の合計値:{0}\n", {points.GetTotalBuff()});
    return text;
}
