#include "engine/loading/SceneFiller.hpp"
#include "engine/core/Rows.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Raycast.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

class Shared : public Component {
public:
    int value = 0;
    FIELDS(value)
};

struct Pair {
    Ref<Text> caption;
    int number = 0;
    FIELDS(caption, number)
};

class Row : public Component {
public:
    Ref<Text> label;
    Event onTap;
    FIELDS(label, onTap)
};

class Hidden : public Component {
public:
    void MadeUp() { GetGameObject().SetActive(false); }
};

/// Fails to add what it always has.
class Broken : public Component {
public:
    void MadeUp() { throw std::runtime_error("no parts"); }
};

enum class Mood { Calm, Merry };

/// Has a field of each kind.
class Sample : public Component {
public:
    Ref<GameObject> sceneObject;
    Ref<Text> title;
    Ref<Button> start;
    Ref<Shared> shared;
    Ref<Row> row;
    Maybe<Text> badge;
    std::vector<Ref<Button>> tabs;
    std::array<Ref<Image>, 2> icons;
    std::vector<Pair> pairs;
    std::vector<int> numbers{1};
    Vector2 offset;
    Color color;
    Template<Row> rowTemplate;
    std::string text = "default";
    Mood mood = Mood::Calm;
    Ref<Toggle> sound;
    EventOf<int, std::string> onEntry; // its place and its name
    Maybe<Broken> broken;
    Ref<Hidden> hidden;
    std::vector<Maybe<Text>> hints;
    std::vector<Template<Row>> rowTemplates;
    Asset<Sprite> picture;
    FIELDS(sceneObject, title, start, shared, row, badge, tabs, icons, pairs, numbers, offset, color, rowTemplate, text,
           mood, sound, onEntry, broken, hidden, hints, rowTemplates, picture)
    OPERATIONS(OnStart, OnTab, OnSound, OnName)

    std::string story;
    void OnStart() { story += "start "; }
    void OnTab(int tab) { story += "tab" + std::to_string(tab) + " "; }
    void OnSound(bool isOn) { story += isOn ? "loud " : "silent "; }
    void OnName(const std::string& name) { story += name + " "; }
};

class SceneFillerTest : public testing::Test {
protected:
    static TypeTable Types() {
        TypeTable types;
        types.Add<Sample, Shared, Row, Image, Text, VerticalLayoutGroup>();
        return types;
    }

    Sample& Load(const std::string& fields) {
        Content content;
        content.Add("scenes/Sample.json", R"({"component": "Sample")" + fields + "}");
        content.Add("templates/Row.json", R"({"component": "Row", "label.text": "from a template"})");
        content.Add("styles.json", R"({
            "holders": {"sceneObject": {"top": 240, "bottom": 170}},
            "short keys": {"caption": {"objects.words.style": "wide", "objects.words.add.Text.text": null}},
            "wide": {"size": [300, 50], "fontSize": 10},
            "heading": {"style": "wide", "fontSize": 60, "isBold": true, "add.Image.color": {"r": 1, "g": 0.5}},
            "Toggle": {"objects.label": {"add.Text": {"fontSize": 33}}}
        })");
        content.Add("sprites/red.json", R"({"size": [30, 40]})");
        engine.reset(); // two can't run at once
        engine = std::make_unique<TestEngine>(Types(), content);
        engine->GetApplication().GetScenes().Load("Sample");
        engine->Run(1);
        return *engine->GetApplication().FindAll<Sample>().front();
    }

    bool IsLogged(const std::string& part) const {
        return std::ranges::any_of(engine->Log(),
                                   [&](const std::string& line) { return line.find(part) != line.npos; });
    }

    std::unique_ptr<TestEngine> engine;
};

TEST_F(SceneFillerTest, StylesSayWhatTheFileLeavesOut) {
    Sample& sample = Load(R"(,
        "title": {"style": "heading", "fontSize": 70, "add.Image.color.r": 0},
        "tabs": [{"style": "unknown"}]
    )");
    EXPECT_EQ(sample.title->fontSize, 70);
    EXPECT_TRUE(sample.title->isBold);
    EXPECT_EQ(sample.title->GetTransform().sizeDelta, Vector2(300, 50)) << "of the style's own style";
    EXPECT_EQ(sample.title->GetGameObject().Get<Image>()->color, (Color{0, 0.5f, 1, 1}));
    EXPECT_TRUE(IsLogged("tabs0.style"));
}

TEST_F(SceneFillerTest, WhatIsStretchedIgnoresTheSizeOfItsStyle) {
    const Sample& sample = Load(R"(,
        "title": {"style": "wide", "anchor": "stretch"},
        "start": {"style": "wide", "anchor": "stretch", "size": [-20, 0]}
    )");
    EXPECT_EQ(sample.title->GetTransform().sizeDelta, Vector2());
    EXPECT_EQ(sample.start->GetTransform().sizeDelta, Vector2(-20, 0));
}

TEST_F(SceneFillerTest, AWordUnderAShortKeyIsWrittenOut) {
    const Sample& sample = Load(R"(,
        "start": {"caption": "Go", "objects.words.add.Text.fontSize": 70},
        "row.caption": "@start"
    )");
    const Text& words = *sample.start->GetGameObject().Find("words")->Get<Text>();
    EXPECT_EQ(words.text, "Go");
    EXPECT_EQ(words.fontSize, 70);
    EXPECT_EQ(words.GetTransform().sizeDelta, Vector2(300, 50));
    EXPECT_TRUE(IsLogged("row.caption")) << "no text, but a reference that nothing reads";
}

TEST_F(SceneFillerTest, FieldsWithoutAStyleTakeThatOfTheirType) {
    const Sample& sample = Load(R"(, "sound.position": [0, 100])");
    const auto* const label = sample.sound->GetGameObject().Find("label")->Get<Text>();
    EXPECT_EQ(label->fontSize, 33);
    EXPECT_EQ(label->text, "sound") << "it shows whose label it is";
    EXPECT_FALSE(Load(R"(, "sound.style": "wide")").sound->GetGameObject().Find("label"));
    const std::string noLabel = R"("objects.label.active": false)";
    EXPECT_FALSE(Load(R"(, "sound": {)" + noLabel + "}").sound->GetGameObject().Find("label")->Active());
    EXPECT_FALSE(Load(R"(, "sound": {"style": "wide", )" + noLabel + "}").sound->GetGameObject().Find("label"));
    EXPECT_FALSE(IsLogged("label"));
}

TEST_F(SceneFillerTest, MakesUpWhatTheFileLeavesOut) {
    Sample& sample = Load("");
    EXPECT_EQ(sample.title->text, "title");
    EXPECT_EQ(sample.tabs.size(), 3U);
    EXPECT_TRUE(sample.icons[1]);
    EXPECT_EQ(sample.pairs.size(), 3U);
    EXPECT_EQ(sample.numbers, std::vector<int>{1});
    EXPECT_FALSE(sample.badge);
    EXPECT_FALSE(sample.hidden->GetGameObject().Active()) << "as it was made up";
    EXPECT_TRUE(sample.hints.empty() && sample.rowTemplates.empty()) << "nothing is made up for their elements";
    EXPECT_EQ(sample.title->GetGameObject().Parent(), sample.sceneObject.Get());
    EXPECT_TRUE(engine->Log().empty());
}

TEST_F(SceneFillerTest, TakesWhatTheFileSays) {
    Sample& sample = Load(R"json(,
        "title": {"text": "Hello", "position": [0, 500], "size": [300, 80], "anchor": "top left"},
        "start.onClick": "OnStart",
        "start.add": {"Image": {"color": {"g": 0.5}}},
        "tabs": 5,
        "tabs4.onClick": "OnTab(2)",
        "badge.text": "new",
        "badge.in": "@start",
        "icons": [{}, null],
        "pairs": [{"caption.text": "one", "number": 7}],
        "numbers": [3, 4],
        "offset": [1, 2],
        "color": {"r": 0.5},
        "mood": 1,
        "hints": [{"text": "first"}, null],
        "rowTemplates": ["Row", "Other"],
        "picture": "red",
        "sound.position": [0, -500],
        "sceneObject.add": {"VerticalLayoutGroup": {"spacing": 9}},
        "sceneObject.objects": {"line": {"add": {"Image": {}}, "size": [900, 4], "active": false}})json");
    EXPECT_EQ(sample.title->text, "Hello");
    EXPECT_EQ(sample.title->GetTransform().anchorMin, (Vector2{0, 1}));
    EXPECT_EQ(sample.badge->GetGameObject().Parent(), &sample.start->GetGameObject());
    EXPECT_EQ(sample.start->GetGameObject().Components().size(), 2U) << "the picture that it has anyway";
    EXPECT_EQ(sample.start->GetGameObject().Get<Image>()->color.g, 0.5f);
    EXPECT_FALSE(sample.icons[1]);
    ASSERT_EQ(sample.pairs.size(), 1U);
    EXPECT_EQ(sample.pairs[0].caption->text, "one");
    EXPECT_EQ(sample.pairs[0].number, 7);
    EXPECT_EQ(sample.numbers, (std::vector<int>{3, 4}));
    EXPECT_EQ(sample.offset, (Vector2{1, 2}));
    EXPECT_EQ(sample.color.r, 0.5f);
    EXPECT_EQ(sample.mood, Mood::Merry);
    EXPECT_EQ(sample.hints[0]->text, "first");
    EXPECT_FALSE(sample.hints[1]);
    EXPECT_EQ(sample.rowTemplates[1].name, "Other");
    EXPECT_EQ(sample.picture->size, (Vector2{30, 40}));
    EXPECT_GT(sample.sound->GetTransform().Size().y, 50) << "it has a place, but no size";
    EXPECT_EQ(sample.sceneObject->Get<VerticalLayoutGroup>()->spacing, 9);
    EXPECT_FALSE(sample.sceneObject->Find("line")->Active());
    sample.start->onClick();
    sample.tabs[4]->onClick();
    EXPECT_EQ(sample.story, "start tab2 ");
    EXPECT_TRUE(engine->Log().empty()) << engine->Log().front();
}

TEST_F(SceneFillerTest, OneObjectMayBeDescribedInSeveralPlaces) {
    Sample& sample = Load(R"(,
        "row.label.text": "inner",
        "row": {"label": {"fontSize": 30}, "label.lineSpacing": 2},
        "tabs": [{"size": [10, 20]}, {}],
        "tabs0.interactable": false)");
    EXPECT_EQ(sample.row->label->text, "inner");
    EXPECT_EQ(sample.row->label->fontSize, 30);
    EXPECT_EQ(sample.row->label->lineSpacing, 2);
    EXPECT_EQ(sample.tabs[0]->GetTransform().sizeDelta, (Vector2{10, 20}));
    EXPECT_FALSE(sample.tabs[0]->interactable);
    EXPECT_TRUE(engine->Log().empty()) << engine->Log().front();
}

TEST_F(SceneFillerTest, OperationsGetTheEventsValueOrAConstant) {
    struct Case {
        const char* call;
        const char* story;
    };
    for (const Case& wired : {Case{"OnSound", "loud "},
                              {"OnSound(false)", "silent "},
                              {"OnTab", "tab1 "},
                              {"OnTab(-7)", "tab-7 "},
                              {"OnName('a (b)')", "a (b) "},
                              {"OnStart", "start "}}) {
        Sample& sample = Load(std::string(R"(, "sound.onValueChanged": ")") + wired.call + '"');
        sample.sound->SetIsOn(true);
        EXPECT_EQ(sample.story, wired.story) << wired.call;
    }
}

TEST_F(SceneFillerTest, OperationsGetTheFirstOfTwoValuesAndListenersBoth) {
    Sample& sample = Load(R"(, "onEntry": "OnTab")");
    sample.onEntry.Add(Bound(
        &sample, [&sample](int place, const std::string& name) { sample.story += std::to_string(place) + name; }));
    sample.onEntry(3, "sword");
    EXPECT_EQ(sample.story, "tab3 3sword");
}

TEST_F(SceneFillerTest, TheIndexIsThatAmongAllThatLieThere) {
    Sample& sample = Load(R"(,
        "sceneObject.objects": {"front": {"index": 100}, "ground": {"index": 0}},
        "badge": {"in": "@start", "index": 0},
        "start.objects": {"label": {}})");
    const auto& children = sample.sceneObject->Children();
    EXPECT_EQ(children.front()->Name(), "ground");
    EXPECT_EQ(children.back()->Name(), "front");
    EXPECT_EQ(sample.start->GetGameObject().Children().front().get(), &sample.badge->GetGameObject());
}

TEST_F(SceneFillerTest, ReferencesToClientClassesShareWhatStandsAbove) {
    Sample& sample = Load(R"(, "row.label.text": "inner", "add": {"Shared": {"value": 5}})");
    EXPECT_EQ(sample.row->label->text, "inner");
    EXPECT_EQ(sample.shared->GetGameObject().Parent(), sample.sceneObject.Get()) << "added after the fields";
}

TEST_F(SceneFillerTest, AMistakeIsLoggedWithItsKeyAndCostsNothingElse) {
    struct Case {
        const char* fields;
        std::vector<const char*> logged;
    };
    const std::vector<Case> cases{
        {R"("titel.text": "x")", {"titel"}},
        {R"("title.colour": 1)", {"title.colour"}},
        {R"("title.text": 5)", {"title.text"}},
        {R"("title.position": "top")", {"title.position"}},
        {R"("title.anchor": "tpo left")", {"title.anchor", "tpo"}},
        {R"("badge": "@title", "badge.text": "x")", {"badge.text"}},
        {R"("title": "sceneObject/titel")", {"title", "sceneObject/titel"}},
        {R"("title": "@start")", {"title", "no Text at @start"}},
        {R"("badge": "@nobody")", {"badge", "@nobody"}},
        {R"("start.onClick": "OnNothing")", {"start.onClick", "OnNothing"}},
        {R"json("start.onClick": "OnTab(2")json", {"start.onClick", "OnTab(2"}},
        {R"json("start.onClick": "OnTab(two)")json", {"start.onClick", "two"}},
        {R"("tabs": "many")", {"tabs"}},
        {R"("tabs": -1)", {"tabs"}},
        {R"("tabs": 2, "tabs2.interactable": false)", {"tabs2"}},
        {R"("icons": [{}, {}, {}])", {"icons2"}},
        {R"("row.label.txt": "x")", {"row.label.txt"}},
        {R"("pairs": [{"number": "x"}])", {"pairs0.number"}},
        {R"("numbers": {"0": 1})", {"numbers"}},
        {R"("start.add": {"Imge": {}})", {"start.add.Imge"}},
        {R"("start.in": "@start")", {"start.in"}},
        {R"("broken": {})", {"broken", "no parts"}},
    };
    for (const Case& mistaken : cases) {
        Sample& sample = Load(std::string(", ") + mistaken.fields + R"(, "text": "read all the same")");
        EXPECT_EQ(sample.text, "read all the same") << mistaken.fields;
        EXPECT_TRUE(sample.sound) << mistaken.fields;
        EXPECT_EQ(engine->Log().size(), 1U) << mistaken.fields;
        for (const char* part : mistaken.logged)
            EXPECT_TRUE(IsLogged(part)) << mistaken.fields << " is logged as " << testing::PrintToString(engine->Log());
    }
}

TEST_F(SceneFillerTest, AllThatIsMadeUpCanBeTouched) {
    Sample& sample = Load(R"(, "tabs": 60, "pairs": 6)");
    Finger finger(*engine);
    for (const auto& child : sample.sceneObject->Children())
        if (!child->Get<Graphic>() && child->Children().empty())
            child->Add<Image>();
    sample.hidden->GetGameObject().SetActive(true);
    for (const auto& child : sample.sceneObject->Children()) {
        EXPECT_NO_THROW(finger.Tap(*child)) << child->Name();
        const Vector2 size = child->GetTransform().Size();
        EXPECT_GT(std::min(size.x, size.y), 70) << child->Name();
    }
    EXPECT_NO_THROW(finger.Tap(sample.row->label->GetGameObject()));
}

TEST_F(SceneFillerTest, CopiesPointIntoThemselves) {
    Sample& sample = Load(R"(, "rowTemplate": "Row", "row.onTap": "OnStart", "start.onClick": "OnStart")");
    sample.start->onClick.Add(Free([&sample] { sample.story += "by code "; }));
    Sample& copy = Instantiate(sample, engine->AddObject("holder"));
    EXPECT_EQ(copy.GetGameObject().Name(), "Sample(Clone)");
    EXPECT_TRUE(copy.title->GetGameObject().IsBelow(copy.GetGameObject()));
    EXPECT_EQ(copy.tabs.size(), sample.tabs.size());
    copy.start->onClick();
    EXPECT_EQ(copy.story, "start ");
    EXPECT_EQ(sample.story, "") << "the copy called the original, or a listener that code had added";
}

TEST_F(SceneFillerTest, ACopyMayLieInItsOriginal) {
    Sample& sample = Load("");
    Sample& copy = Instantiate(sample, *sample.sceneObject);
    EXPECT_EQ(copy.GetGameObject().Parent(), sample.sceneObject.Get());
    EXPECT_EQ(copy.sceneObject->Children().size() + 1, sample.sceneObject->Children().size());
    EXPECT_EQ(copy.GetGameObject().GetInChildren<Sample>().size(), 1U);
}

TEST_F(SceneFillerTest, TemplatesAreBuiltWhereTheyAreAskedFor) {
    Sample& sample = Load(R"(, "rowTemplate": "Row")");
    GameObject& holder = engine->AddObject("holder");
    const Row& row = Instantiate(sample.rowTemplate, holder);
    EXPECT_EQ(row.label->text, "from a template");
    EXPECT_EQ(row.GetGameObject().Name(), "Row(Clone)");
    EXPECT_EQ(row.GetGameObject().Parent(), &holder);

    EXPECT_THROW(Instantiate(Template<Row>{"Nothing"}, holder), std::runtime_error);
    EXPECT_THROW(Instantiate(Template<Shared>{"Row"}, holder), std::runtime_error);
    engine->Run(1);
    EXPECT_EQ(holder.Children().size(), 1U) << "what could not be built stayed there";
}

TEST_F(SceneFillerTest, RowsAreReused) {
    Sample& sample = Load("");
    Rows<Row> rows;
    const auto show = [&](const std::vector<std::string>& texts) {
        rows.Show(sample.row, texts, [](Row& row, const std::string& text) { row.label->text = text; });
        std::string shown;
        for (const Ref<Row>& row : rows.All())
            shown += row->GetGameObject().Active() ? row->label->text : "-";
        return shown;
    };
    EXPECT_EQ(show({"a", "b", "c"}), "abc");
    EXPECT_EQ(show({"d"}), "d--");
    EXPECT_EQ(show({"e", "f"}), "ef-");
}
}
