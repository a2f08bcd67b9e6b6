#include "devtools/viewers/StoryDemoTest.hpp"

#include "data/master/RankEventGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "engine/format/Format.hpp"
#include "engine/text/ParseNumber.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/EventNoticeDemoScene.hpp"
#include "scenes/demo/MainDemoPlay.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

namespace {

using Type = StoryDemoTest::Type;

constexpr std::array TYPE_NAMES{"メイン", "イベント", "検証", "ストーリー\n想定"};

struct Entry {
    std::int32_t demoId = -1;
    std::string title;
};

/// Before and after battles; those of events with what begins or ends their stories; and the rehearsal with the
/// lessons.
std::vector<Entry> EntriesOf(Type type) {
    std::vector<Entry> entries;
    const auto add = [&](std::int32_t id, const std::string& title) {
        if (id > 0)
            entries.push_back({id, title});
    };
    if (type == Type::Check) {
        for (const std::int32_t id : {900, 1200, 1205, 1210, 1215, 1220, 1225, 1230, 1235, 1240, 1400, 1405})
            add(id, "");
        return entries;
    }
    const bool isEvent = type == Type::Event;
    if (isEvent) {
        for (const story_top& top : story_top::data())
            add(top.prologue_demo, Localized(top.localize_name));
        for (const ranking_event& event : ranking_event::data())
            add(event.story_event_notice_demo_id, RankEventFunction::GetRankEventName(event.ranking_event_group_id));
    }
    for (const story_master& battle : story_master::data())
        if ((StoryType(battle.story_type) != StoryType::Episode) == isEvent)
            for (const std::int32_t id : {battle.before_story_demo_id, battle.after_story_demo_id})
                add(id, StoryFunction::GetBattleName(battle.story_master_id));
    std::ranges::sort(entries, {}, &Entry::demoId); // several difficulties tell the same
    const auto same = std::ranges::unique(entries, {}, &Entry::demoId);
    entries.erase(same.begin(), same.end());
    return entries;
}

}

void StoryDemoTest::SetUpScene() {
    SceneBase::SetUpScene();
    InputText();
    ShowList();
}

void StoryDemoTest::Init(Type newType, std::int32_t playedDemoId) {
    nowType = newType;
    inputField->SetText(std::to_string(playedDemoId));
    InputText();
    ShowList();
}

/// The one that was told last is grey.
void StoryDemoTest::ShowList() {
    typeText->SetText(TYPE_NAMES.at(std::size_t(nowType)));
    entries.Show(entry, EntriesOf(nowType), [this](ButtonExpansion& button, const Entry& shown) {
        button.GetGameObject().GetInChildren<TextExpansion>(true).front()->SetText(
            Format("{0:D8} {1}", {shown.demoId, shown.title}));
        button.image->color = shown.demoId == playStoryDemo ? Color{0.6f, 0.6f, 0.6f, 1} : Color();
        button.AddOnClickEvent(Bound(this, [this, id = shown.demoId] {
            playStoryDemo = id;
            OnDemoStart();
        }));
    });
}

void StoryDemoTest::InputText() {
    const auto id = TryParseNumber<std::int32_t>(inputField->GetText());
    playStoryDemo = id.value_or(playStoryDemo);
    if (id)
        playDemoButton->Active();
    else
        playDemoButton->Disable();
}

void StoryDemoTest::OnDemoStart() {
    const std::int32_t id = playStoryDemo;
    if (nowType == Type::Story)
        return MainDemoPlay::Play(id, Free([id, type = nowType] {
                                      SceneRoot::Instance()->StartCoroutine(
                                          GoTo<StoryDemoTest>([=](StoryDemoTest& test) { test.Init(type, id); }));
                                  }));
    const float speed = autoMessageSpeedSlider->Value() * 0.1f;
    const auto begin = [=](NovirStoryDemo& demo) {
        demo.SetPlayStoryDemo(id, false, false);
        demo.SetAutoMessage(speed);
        demo.OnStoryDemoEnd(Bound(&demo, [&demo] { CloseScene(&demo); }));
    };
    OpenDialog<NovirStoryDemo>(begin, Bound(this, [this] { ShowList(); }));
}

void StoryDemoTest::OnChangeType() {
    nowType = Type((int(nowType) + 1) % int(Type::Count));
    ShowList();
}

void StoryDemoTest::OnNotice() {
    TapTo<EventNoticeDemoScene>([id = playStoryDemo](EventNoticeDemoScene& notice) { notice.Setting({id}, TAG); });
}

void StoryDemoTest::OnTitle() {
    SceneRoot::Instance()->ForceTitleBack(); // with what it needs
}
