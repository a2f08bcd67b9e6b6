#pragma once

#include "battle/EventDispatcher.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/loading/Template.hpp"
#include "hud/HudControlTop.hpp"

/// The hub of the battle's interface. It builds the groups, each from a file of its own, shows and hides them, and
/// freezes them all while the battle is paused. A group that is missing counts as finished: ask whether one is playing,
/// rather than wait for a callback. A battle without pictures has no hub, so ask IsExist() first.
class HudController : public SingletonComponent<HudController>, public IEventListener {
public:
    using PlayType = HudControlTop::PlayType;

    Ref<CanvasGroup> hudCanvasGroup; // of everything
    std::vector<Template<HudControlTop>> groups;
    FIELDS(hudCanvasGroup, groups)

    void Awake() override;
    void Start() override;
    void OnReceiveEvent(const EventParam& param) override;

    /// All groups are there: they take some frames.
    bool IsBuilt() const { return isBuilt; }

    void PlayHud(HudType type, PlayType play, Callback onFinish = {}) { PlayState(type, play, "Top", onFinish); }
    static void PlayIfExists(HudType type, PlayType play) {
        if (IsExist())
            Instance()->PlayHud(type, play);
    }
    // Groups that come and go in more than one way
    void PlayTimer(PlayType play, bool isJudgment, Callback onFinish = {}) {
        PlayState(HudType::Timer, play, isJudgment ? "JudgmentGame" : "Top", onFinish);
    }
    void PlaySkillDescription(PlayType play, bool isPopup, Callback onFinish = {}) {
        PlayState(HudType::SkillDescription, play, isPopup ? "Popup" : "Top", onFinish);
    }
    /// By a state of its own, unless that is empty. All leave in the same way.
    void PlayAnnounce(PlayType play, const std::string& inName, Callback onFinish = {});
    /// What is left is who fights, and how it ends.
    void HideCommands();
    /// Until these groups have come or gone. Without a hub that is at once.
    static Routine PlayGroups(std::vector<HudType> types, PlayType play);
    /// Calls back once for each group that comes or goes.
    void PlayAllHud(PlayType play, const Callback& onFinish = {});

    bool isPlayingHud(HudType type) const;
    bool IsPlayingAll() const;

    float GetCanvasGroupAlpha() const { return hudCanvasGroup->alpha; }
    void SetCanvasGroup(float alpha) { hudCanvasGroup->alpha = alpha; }

private:
    Routine BuildProc();
    void PlayState(HudType type, PlayType play, const std::string& way, Callback onFinish);
    HudControlTop* Find(HudType type) const;
    void StopAnimation(bool isStopped);

    std::array<Ref<HudControlTop>, std::size_t(HudType::_Num)> hudCategoryControl;
    bool isBuilt = false;
};
