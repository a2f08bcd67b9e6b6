/*
 * Builds the groups of the battle's interface and moves them as the battle goes on. Awake gives
 * the battle its audience and starts the building, which fills one slot for each type. Afterwards
 * events of the battle and direct calls both end in PlayState, which finds the group and names its
 * state. A slot that is still empty is passed over, so calls during the building do no harm but
 * are not made up for later.
 */
#include "hud/HudController.hpp"

#include "battle/BattleManager.hpp"
#include "hud/HudAudience.hpp"

#include <algorithm>

namespace {

/// Groups that are always there: what they hold comes and goes by itself.
constexpr std::array POPUPS{HudType::HitDamage,      HudType::TurnAnnounce,
                            HudType::ActionAnnounce, HudType::Announce,
                            HudType::SkillAnnounce,  HudType::Cutin,
                            HudType::Dodge,          HudType::Counter,
                            HudType::Communication,  HudType::HealthChangeValue};

}

void HudController::Awake() {
    SingletonComponent::Awake();
    if (BattleManager::IsExist())
        BattleManager::Instance()->audience = std::make_unique<HudAudience>();
    StartCoroutine(BuildProc());
}

/// One in each frame: all at once would hold up the picture.
Routine HudController::BuildProc() {
    for (const Template<HudControlTop>& group : groups) {
        Guard("hud group " + group.name, [&] {
            // The slot is chosen by the type in the group's file. A group without one keeps _Num,
            // which is 27, and at() throws because the last slot is 26.
            HudControlTop& top = Instantiate(group, hudCanvasGroup->GetGameObject());
            hudCategoryControl.at(std::size_t(top.type)) = &top;
        });
        co_yield NextFrame;
    }
    isBuilt = true;
}

void HudController::Start() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow | EventParam::Pause,
                                                         EventPriority::Middle);
}

void HudController::OnReceiveEvent(const EventParam& param) {
    // Comes first, as only the other kind of event is judged by its flow.
    if (param.type == EventParam::Pause)
        return StopAnimation(param.afterPauseFlag & PauseHud);
    switch (param.flow) {
    case FlowRole::Init:
        // Groups begin as played out and ignore this, so it only moves those that were shown
        // before.
        return PlayAllHud(PlayType::Out);
    case FlowRole::Start:
        for (const HudType type : POPUPS)
            PlayHud(type, PlayType::In);
        return;
    case FlowRole::StandbyBegin:
        return PlayHud(HudType::Team, PlayType::In);
    case FlowRole::Finish:
        return HideCommands();
    case FlowRole::Terminate:
        // Makes the whole canvas transparent at once. The groups keep their states and don't play
        // anything.
        return SetCanvasGroup(0);
    default:
        return;
    }
}

void HudController::PlayState(HudType type, PlayType play, const std::string& way, Callback onFinish) {
    if (HudControlTop* const group = Find(type))
        group->Play(play, "B_Hud_" + way + (play == PlayType::In ? "_In" : "_Out"), std::move(onFinish));
}

void HudController::PlayAnnounce(PlayType play, const std::string& inName, Callback onFinish) {
    HudControlTop* const group = Find(HudType::Announce);
    // A state of its own counts only on the way in. On the way out, or with an empty name, the
    // usual one is played.
    if (group && play == PlayType::In && !inName.empty())
        group->Play(play, inName, std::move(onFinish));
    else
        PlayHud(HudType::Announce, play, std::move(onFinish));
}

void HudController::HideCommands() {
    // Goes through the numbers, among them 7, 8 and 22, which have no name in HudType. An empty
    // slot is simply skipped.
    for (int type = 0; type < int(HudType::_Num); type++)
        if (std::ranges::count(POPUPS, HudType(type)) == 0)
            PlayHud(HudType(type), PlayType::Out);
}

Routine HudController::PlayGroups(std::vector<HudType> types, PlayType play) {
    if (!IsExist())
        co_return;
    const Ref<HudController> hub = Instance();
    for (const HudType type : types)
        hub->PlayHud(type, play);
    // Play changes the state before it returns, so the first test already sees the groups move.
    // Those that are missing or have arrived cost no time. A callback wouldn't do, as neither of
    // these would ever call it. The hub is tested in each frame because it can go away during the
    // wait.
    while (hub && std::ranges::any_of(types, [&](HudType type) { return hub->isPlayingHud(type); }))
        co_yield NextFrame;
}

void HudController::PlayAllHud(PlayType play, const Callback& onFinish) {
    for (int type = 0; type < int(HudType::_Num); type++)
        PlayHud(HudType(type), play, onFinish);
}

HudControlTop* HudController::Find(HudType type) const {
    const auto index = std::size_t(type);
    // Null for an empty slot as well as for _Num, which lies just past the end.
    return index < hudCategoryControl.size() && hudCategoryControl[index] ? hudCategoryControl[index].Get() : nullptr;
}

bool HudController::isPlayingHud(HudType type) const {
    const HudControlTop* const group = Find(type);
    return group && group->IsPlaying();
}

bool HudController::IsPlayingAll() const {
    // True as soon as a single group is moving; it doesn't take all of them.
    return std::ranges::any_of(hudCategoryControl,
                               [](const Ref<HudControlTop>& group) { return group && group->IsPlaying(); });
}

void HudController::StopAnimation(bool isStopped) {
    // Only the speed changes. States and waiting routines stay as they are, so the groups go on
    // from where they stood.
    for (const Ref<HudControlTop>& group : hudCategoryControl)
        if (group)
            group->SetSpeed(isStopped ? 0 : 1);
}
