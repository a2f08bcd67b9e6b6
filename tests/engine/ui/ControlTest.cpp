/*
 * Plays a user with a simulated finger and keyboard and checks what the controls hold, show and
 * report. ControlTest builds its controls in code on a canvas; MadeUpControlTest loads a scene
 * from content held in memory and finds the controls through its Settings component. What is typed
 * on the keyboard directly reaches a field when the engine runs a frame, so such tests call Run(1)
 * between typing and checking. The text fields of ControlTest write their events into one shared
 * story, whose order is part of what is checked.
 */
#include "TouchFixture.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/ToolkitTypes.hpp"

namespace {

class ControlTest : public TouchFixture {
protected:
    Keyboard& TheKeyboard() { return engine.GetApplication().GetDevice().keyboard; }

    /// A field that writes down its events.
    InputField& AddField(const std::string& name, float y) {
        GameObject& area = AddArea(canvas, name, {400, 60});
        area.GetTransform().anchoredPosition.y = y;
        // The object stays inactive until the text component and the listeners are set, so the
        // field first becomes active fully wired.
        area.SetActive(false);
        InputField& field = area.Add<InputField>();
        field.textComponent = &area.AddChild("text").Add<Text>();
        // Each listener copies the shared pointer instead of capturing the fixture. Members of
        // this class are destroyed before those of its base, so an event raised during that
        // teardown would still find a living string.
        field.onValueChanged.Add(Free([story = story](const std::string& text) { *story += "changed:" + text + " "; }));
        field.onSubmit.Add(Free([story = story](const std::string& text) { *story += "submitted:" + text + " "; }));
        field.onEndEdit.Add(Free([story = story](const std::string& text) { *story += "ended:" + text + " "; }));
        area.SetActive(true);
        return field;
    }

    const std::shared_ptr<std::string> story = std::make_shared<std::string>(); // the fields outlive the fixture
};

TEST_F(ControlTest, OfAGroupOneToggleStaysOn) {
    ToggleSet& group = canvas.Add<ToggleSet>();
    std::vector<Toggle*> toggles;
    for (const float x : {-200.0f, 200.0f}) {
        GameObject& area = AddArea(canvas, "toggle", {100, 100});
        area.GetTransform().anchoredPosition.x = x;
        area.SetActive(false);
        toggles.push_back(&area.Add<Toggle>());
        toggles.back()->group = &group;
        area.SetActive(true);
    }
    // The second tap hands the on state from the first toggle to the second. The third lands on
    // the toggle that is already on and would turn it off, but the group keeps its last one on.
    finger.Tap(toggles[0]->GetGameObject());
    finger.Tap(toggles[1]->GetGameObject());
    EXPECT_FALSE(toggles[0]->IsOn());
    finger.Tap(toggles[1]->GetGameObject());
    EXPECT_TRUE(toggles[1]->IsOn());
    // This toggle is off by now, so a tap that got through would switch it on.
    toggles[0]->interactable = false;
    finger.Tap(toggles[0]->GetGameObject());
    EXPECT_FALSE(toggles[0]->IsOn());
}

TEST_F(ControlTest, SliderFollowsTheFinger) {
    Slider& slider = AddArea(canvas, "slider", {400, 50}).Add<Slider>();
    slider.maxValue = 10;
    slider.wholeNumbers = true;
    std::vector<float> values;
    slider.onValueChanged.Add(Free([&values](float value) { values.push_back(value); }));
    // The press lands in the middle of the 400 wide slider and gives 5 of 10. The swipe ends 110
    // further right, at 310 / 400 of the range, which is 7.75 and rounds to 8 because of
    // wholeNumbers.
    finger.Swipe(slider.GetGameObject(), {110, 0}, 1);
    EXPECT_EQ(values, (std::vector<float>{5, 8}));
    slider.SetValue(3);
    EXPECT_EQ(values.back(), 3) << "a change by code is told too";
}

TEST_F(ControlTest, ToggleLeavesOneSetForAnother) {
    ToggleSet& set = canvas.Add<ToggleSet>();
    Toggle& first = AddArea(canvas, "first", {100, 100}).Add<Toggle>();
    Toggle& second = AddArea(canvas, "second", {100, 100}).Add<Toggle>();
    // Both can be on here because they share no set yet. The set is assigned to toggles that are
    // already active, so the rule has to go by what the field holds when SetIsOn is called.
    first.SetIsOn(true);
    second.SetIsOn(true);
    first.group = second.group = &set; // only now
    // Allowed, as the second toggle is still on; after this the second is the last one and refuses
    // to go off.
    first.SetIsOn(false);
    EXPECT_FALSE(first.IsOn());
    second.SetIsOn(false);
    EXPECT_TRUE(second.IsOn()) << "the last one of a set stays on";
}

TEST_F(ControlTest, SliderKeepsToARangeThatChanges) {
    Slider& slider = AddArea(canvas, "slider", {400, 50}).Add<Slider>();
    slider.fillRect = &AddArea(slider.GetGameObject(), "fill", {}).GetTransform();
    slider.SetValue(1);
    slider.maxValue = 4;
    // Writing maxValue is a plain field change, so it takes a frame to reach the fill: value 1 in
    // a range of 0 to 4 gives an anchor of 0.25. Raising minValue to 2 then pulls the value up
    // with it.
    engine.Run(1);
    EXPECT_EQ(slider.fillRect->anchorMax.x, 0.25f);
    slider.minValue = 2;
    engine.Run(1);
    EXPECT_EQ(slider.Value(), 2);
}

TEST_F(ControlTest, FieldTakesWhatIsTyped) {
    InputField& field = AddField("field", 0);
    finger.Type(field.GetGameObject(), "Ann");
    // Taking the story out with exchange empties it, so the check at the end sees the second
    // session alone.
    EXPECT_EQ(std::exchange(*story, ""), "changed:Ann submitted:Ann ended:Ann ");
    EXPECT_TRUE(engine.Shows("Ann"));

    finger.Tap(field.GetGameObject());
    TheKeyboard().Type("a");
    engine.Run(1);
    // Cancelling brings back the text from before this session. The field reports that as one more
    // change, then ends without a submit.
    TheKeyboard().Close(Keyboard::Status::Canceled);
    engine.Run(1);
    EXPECT_EQ(*story, "changed:Anna changed:Ann ended:Ann ") << "given up";
}

TEST_F(ControlTest, FieldRefusesWhatItDoesNotTake) {
    struct Case {
        InputContent contentType;
        int limit;
        const char* typed;
        const char* taken;
    };
    InputField& field = AddField("field", 0);
    // A minus counts only at the front of an integer. The accented letter is refused as
    // alphanumeric, so the limit of 4 is filled by a, b, c and 1. The emoji needs two units where
    // one is left and is dropped whole. Limit 0 means no limit, tags stay literal text and the
    // line break is not taken. The literal is split after the escape because the digits that
    // follow would otherwise be read as part of it.
    for (const Case& one : {Case{InputContent::IntegerNumber, 0, "-1-2x3", "-123"},
                            Case{InputContent::Alphanumeric, 4,
                                 "a-b c\xC3\xA9"
                                 "123",
                                 "abc1"},
                            Case{InputContent::Standard, 3, "ab\xF0\x9F\x98\x80", "ab"}, // no half of a pair
                            Case{InputContent::Standard, 0, "<b>x</b>\n", "<b>x</b>"}}) {
        field.contentType = one.contentType;
        field.characterLimit = one.limit;
        field.SetText("");
        finger.Type(field.GetGameObject(), one.typed);
        EXPECT_EQ(field.GetText(), one.taken);
        EXPECT_TRUE(engine.Shows(one.taken));
    }
}

TEST_F(ControlTest, ListenerMayPutTheTextBack) {
    InputField& field = AddField("field", 0);
    field.SetText("good");
    // SetText is called from inside the field's own change event. The text put back has no
    // exclamation mark, so a nested event would end there.
    field.onValueChanged.Add(Free([&field](const std::string& text) {
        if (text.find('!') != text.npos)
            field.SetText("good");
    }));
    finger.Tap(field.GetGameObject());
    // Typing at offset 2 makes "go!od" with the caret at 3. Putting the text back must also reach
    // the keyboard and return its caret to 2, or the next key would work on the rejected text.
    TheKeyboard().Select(2, 2);
    TheKeyboard().Type("!");
    engine.Run(1);
    EXPECT_EQ(field.GetText(), "good");
    EXPECT_EQ(TheKeyboard().Text(), "good");
    EXPECT_EQ(TheKeyboard().GetSelection().end, 2U);
}

TEST_F(ControlTest, KeyboardBelongsToOneField) {
    InputField& first = AddField("first", 0);
    // Placed 200 higher, so that the two areas of height 60 do not overlap and each tap has one
    // target.
    InputField& second = AddField("second", 200);
    finger.Tap(first.GetGameObject());
    TheKeyboard().Type("one");
    engine.Run(1);
    // Moving to another field ends the first one before the second reports its change. Neither
    // field submits, as the story below shows.
    finger.Tap(second.GetGameObject());
    TheKeyboard().Type("two");
    engine.Run(1);
    // Deactivating the field that holds the keyboard closes it and ends the editing.
    second.GetGameObject().SetActive(false);
    EXPECT_EQ(TheKeyboard().GetStatus(), Keyboard::Status::Closed);
    EXPECT_EQ(first.GetText() + second.GetText(), "onetwo");
    EXPECT_EQ(*story, "changed:one ended:one changed:two ended:two ");
}

TEST_F(ControlTest, KeyboardEditsWholeCharacters) {
    Keyboard& keyboard = TheKeyboard();
    // The literal is split because b is a hexadecimal digit and would be read into the escape
    // before it. The middle character takes three bytes, and the second Erase has to remove all of
    // them.
    keyboard.Open("a\xE3\x81\x82"
                  "b");
    keyboard.Erase();
    keyboard.Erase();
    EXPECT_EQ(keyboard.Text(), "a");
    keyboard.Type("\xE3\x81\x82");
    // Offsets count bytes: "a" is byte 0 and the character covers 1 to 3. An end of 3 is pulled
    // back to 1, so "c" replaces the "a" alone.
    keyboard.Select(0, 3); // ends inside the character
    keyboard.Type("c");
    EXPECT_EQ(keyboard.Text(), "c\xE3\x81\x82");
    EXPECT_EQ(keyboard.GetSelection().end, 1U);
}

/// A screen whose file says next to nothing.
class Settings : public Component {
public:
    // The field names double as object names: the tests reach the controls by paths such as
    // "Settings/sceneObject/save", though the scene file describes no such objects.
    Ref<GameObject> sceneObject;
    Ref<Button> save;
    Ref<Toggle> sound;
    Ref<Slider> volume;
    Ref<InputField> name;
    Ref<Dropdown> language;
    Ref<ScrollRect> news;
    FIELDS(sceneObject, save, sound, volume, name, language, news)
    OPERATIONS(OnSave)

    int saves = 0;
    // Bound by its name: OPERATIONS makes it known and the scene file names it for save.onClick.
    void OnSave() { saves++; }
};

class MadeUpControlTest : public testing::Test {
protected:
    // The members exist before this body runs, so the engine already knows the types and files
    // when the scene loads. The frame lets the scene come up before a test looks for Settings.
    MadeUpControlTest() {
        engine.GetApplication().GetScenes().Load("Settings");
        engine.Run(1);
    }
    static TypeTable Types() {
        TypeTable types;
        AddToolkitTypes(types);
        types.Add<Settings>();
        return types;
    }
    static Content Files() {
        Content content;
        content.Add("styles.json", R"({"holders": {"sceneObject": {}}})");
        content.Add("scenes/Settings.json", R"({
            "component": "Settings",
            "save.onClick": "OnSave",
            "language.options": ["English", "French", "Chinese"]
        })");
        return content;
    }
    // Relies on the scene being loaded, since front() on an empty result is undefined.
    Settings& settings() { return *engine.GetApplication().FindAll<Settings>().front(); }

    // The engine must stay declared before the finger, which is constructed from it.
    TestEngine engine{Types(), Files()};
    Finger finger{engine};
};

TEST_F(MadeUpControlTest, WorkFromTheFirstDay) {
    finger.Tap("Settings/sceneObject/save");
    EXPECT_EQ(settings().saves, 1);
    finger.Tap("Settings/sceneObject/sound");
    EXPECT_TRUE(settings().sound->IsOn());
    finger.Tap("Settings/sceneObject/volume");
    EXPECT_NEAR(settings().volume->Value(), 0.5f, 0.01f);
    finger.Type(settings().name->GetGameObject(), "Ann");
    EXPECT_TRUE(engine.Shows("Ann"));
    finger.Press(settings().news->GetGameObject());
    finger.MoveBy({0, 50});
    EXPECT_TRUE(settings().news->IsDragging());
    // The message is evaluated only when the check fails, so front() is not called on an empty
    // log.
    EXPECT_TRUE(engine.Log().empty()) << engine.Log().front();
}

TEST_F(MadeUpControlTest, CaretStandsWhereTypingGoesOn) {
    const InputField& name = *settings().name;
    Keyboard& keyboard = engine.GetApplication().GetDevice().keyboard;
    // Measures anew on each call, because the text component changes between the checks.
    const auto width = [&name] { return name.textComponent->WantedSize(Axis::Horizontal).preferred; };
    finger.Tap(name.GetGameObject());
    keyboard.Type("Ann");
    engine.Run(1);
    EXPECT_TRUE(name.caret->GetGameObject().Active());
    EXPECT_NEAR(name.caret->anchoredPosition.x, width(), 0.1f);
    keyboard.Select(0, 3);
    engine.Run(1);
    EXPECT_EQ(name.caret->anchoredPosition.x, 0);
    EXPECT_NEAR(name.caret->Size().x, width(), 0.1f) << "covers what is selected";
    keyboard.Close(Keyboard::Status::Done);
    engine.Run(1);
    EXPECT_FALSE(name.caret->GetGameObject().Active());
}

TEST_F(MadeUpControlTest, WhatAnInputMethodHasNotFinishedIsSeenButNotYetInTheText) {
    const InputField& name = *settings().name;
    Keyboard& keyboard = engine.GetApplication().GetDevice().keyboard;
    // The test plays the input method by writing to this string of the device directly; clearing
    // it and typing the final characters stands for accepting them.
    std::string& unfinished = engine.GetApplication().GetDevice().inputMethod.unfinished;
    finger.Tap(name.GetGameObject());
    keyboard.Type("ab");
    keyboard.Select(1, 1);
    unfinished = "たろ";
    engine.Run(1);
    EXPECT_TRUE(engine.Shows("aたろb"));
    EXPECT_EQ(name.GetText(), "ab");
    EXPECT_LT(name.caret->Size().y, name.caret->Size().x) << "a line below it";
    unfinished.clear();
    keyboard.Type("太郎");
    engine.Run(1);
    EXPECT_EQ(name.GetText(), "a太郎b");
    EXPECT_GT(name.caret->Size().y, name.caret->Size().x);
    unfinished = "さん";
    engine.Run(1);
    // Still unfinished when the finger leaves the field, so the characters have to be taken into
    // the text at the caret, behind the two typed before and ahead of "b".
    finger.Tap("Settings/sceneObject/save");
    EXPECT_EQ(name.GetText(), "a太郎さんb") << "whoever goes elsewhere keeps it as it is";
}

TEST_F(MadeUpControlTest, DropDownClosesWithAChoiceOrATouchElsewhere) {
    Dropdown& language = *settings().language;
    std::vector<int> told;
    language.onValueChanged.Add(Free([&told](int option) { told.push_back(option); }));
    EXPECT_TRUE(engine.Shows("English"));
    EXPECT_FALSE(engine.ShowsNow("French"));

    finger.Tap(language.GetGameObject());
    // The options start at the second child of the list, hence the + 1; option(1) is French. The
    // list is looked up on each call, so the dropdown must be open by then.
    const auto option = [&](std::size_t index) -> GameObject& { return *language.list->Children()[index + 1]; };
    finger.Tap(option(1)); // over the list of news
    EXPECT_FALSE(language.IsOpen());
    EXPECT_TRUE(engine.Shows("French"));
    EXPECT_FALSE(engine.ShowsNow("Chinese"));

    finger.Tap(language.GetGameObject());
    finger.Tap("Settings/sceneObject/save");
    EXPECT_FALSE(language.IsOpen());
    // The first tap opens the list and the second closes it without a choice.
    finger.Tap(language.GetGameObject());
    finger.Tap(language.GetGameObject());
    EXPECT_FALSE(language.IsOpen());

    language.SetValue(2);
    EXPECT_TRUE(engine.Shows("Chinese"));
    EXPECT_EQ(told, std::vector<int>{1}) << "the player's choice alone is told";
}

}
