#pragma once

#include "scenes/characters/CharacterCard.hpp"
#include "scenes/home/EventBanner.hpp"
#include "scenes/home/HomeEventNotice.hpp"
#include "scenes/missions/MissionBeginnerNotice.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/Badge.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// The hub of the game: all ways lead from here, what waits for the player is marked, and the leader of the party is
/// there, and speaks when tapped.
class Home : public SceneBase {
public:
    static constexpr const char* TAG = "Home";

    /// A button, and the screen that it leads to.
    struct Way {
        std::string sceneTag;
        std::string outCommand = "out"; // how the screen goes
        bool isOver = false;            // it lies over this one
        Ref<ButtonExpansion> button;
        FIELDS(sceneTag, outCommand, isOver, button)
    };

    std::vector<Way> ways;
    Ref<CharacterCard> card; // of the leader, who greets whoever taps
    Vector3 charaHomePos;
    Vector3 charaHomeScale{1, 1, 1};
    Ref<EventBanner> eventBanner;
    Ref<Badge> presentBadge, missionBadge;
    Ref<MissionBeginnerNotice> noticeBeginnerMission;
    Ref<HomeEventNotice> storyEventDisp, onlineEventDisp, rankEventNotice;
    Ref<GameObject> rankEventObject, eventJumpButtonObj;
    Ref<GameObject> vipObject; // for those who have subscribed
    Ref<GameObject> storyExclamation, rankEventExclamation, exchangeExclamation, gashaExclamation,
        informationExclamation;
    Ref<GameObject> charaAnimSwitchPicPlay, charaAnimSwitchPicStop; // what the switch does next
    FIELDS_OF(SceneBase, ways, card, charaHomePos, charaHomeScale, eventBanner, presentBadge, missionBadge,
              noticeBeginnerMission, storyEventDisp, onlineEventDisp, rankEventNotice, rankEventObject,
              eventJumpButtonObj, vipObject, storyExclamation, rankEventExclamation, exchangeExclamation,
              gashaExclamation, informationExclamation, charaAnimSwitchPicPlay, charaAnimSwitchPicStop)
    OPERATIONS(SwitchAnimationLoop, ChangeToCosmoEvent)

    /// The player arrives from the title, or on a new day: what has happened meanwhile is told once.
    void Setting();

    void Start() override;
    void SetUpScene() override;
    Routine Load() override;
    void SceneCloseAction(Callback customAction = {}) override;
    /// Shows a new player where the first missions are.
    Routine TutorialProc() override;
    void Dispose() override;

    void SwitchAnimationLoop();
    void ChangeToCosmoEvent();

protected:
    void FadeinStart() override;
    void FadeoutStart() override;
    void DoneStart() override;

private:
    Routine PoolProc();
    Routine CharacterProc();
    void Initialize();
    void ShowNotices();
    void ShowWaiting();
    void ShowAnimationLoop();
    void OnMenuClosed();
    void OnWay(const Way& way);
    Routine InfomationAttentionUpdate();
    Routine ReturnToTitleProc();

    // What is told to whoever arrives
    Routine HomeDoneProc();
    Routine ExpiredItemsProc();
    static Routine ResumeProc(Callback leaving, bool hasJustCome);
    Routine ReturnProc();
    Routine PersonalMessagesProc();
    static Routine EventEndingProc();
    Routine NewDayProc();

    std::int32_t characterId = -1;      // who is shown
    std::int32_t cosmoEventJumpId = -1; // the event that the jump button leads to
    bool isArriving = false;
};
