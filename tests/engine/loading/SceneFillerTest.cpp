#include "engine/loading/SceneFiller.hpp"
#include "engine/loading/Instantiate.hpp"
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
    FIELDS(sceneObject, title, start, shared, row, badge, tabs, icons, pairs, numbers, offset, color, rowTemplate, text)
    OPERATIONS(OnStart, OnTab)

    std::string story;
    void OnStart() { story += "start "; }
    void OnTab(int tab) { story += "tab" + std::to_string(tab) + " "; }
};

class SceneFillerTest : public testing::Test {
protected:
    static TypeTable Types() {
        TypeTable types;
        types.Add<Sample>("Sample");
        types.Add<Shared>("Shared");
        types.Add<Row>("Row");
        types.Add<Image>("Image");
        types.Add<Text>("Text");
        types.Add<VerticalLayoutGroup>("VerticalLayoutGroup");
        return types;
    }

    Sample& Load(const std::string& fields) {
        Content content;
        content.Add("scenes/Sample.json", R"({"component": "Sample")" + fields + "}");
        content.Add("templates/Row.json", R"({"component": "Row", "label.text": "from a template"})");
        engine = std::make_unique<TestEngine>(Types(), content);
        engine->GetApplication().GetScenes().Load("Sample");
        engine->Run(1);
        return *engine->GetApplication().FindAll<Sample>().front();
    }

    std::unique_ptr<TestEngine> engine;
};

TEST_F(SceneFillerTest, MakesUpWhatTheFileLeavesOut) {
    Sample& sample = Load("");
    EXPECT_EQ(sample.title->text, "title");
    EXPECT_EQ(sample.tabs.size(), 3U);
    EXPECT_TRUE(sample.icons[1]);
    EXPECT_EQ(sample.pairs.size(), 3U);
    EXPECT_EQ(sample.numbers, std::vector<int>{1});
    EXPECT_FALSE(sample.badge);
    EXPECT_EQ(sample.title->GetGameObject().Parent(), sample.sceneObject.Get());
    EXPECT_TRUE(engine->Log().empty());
}

TEST_F(SceneFillerTest, TakesWhatTheFileSays) {
    Sample& sample = Load(R"json(,
        "title": {"text": "Hello", "position": [0, 500], "size": [300, 80], "anchor": "top left"},
        "start.onClick": "OnStart",
        "tabs": 5,
        "tabs4.onClick": "OnTab(2)",
        "badge.text": "new",
        "badge.in": "@start",
        "icons": ["@icons0", null],
        "pairs": [{"caption.text": "one", "number": 7}],
        "numbers": [3, 4],
        "offset": [1, 2],
        "color": {"r": 0.5},
        "sceneObject.add": {"VerticalLayoutGroup": {"spacing": 9}},
        "sceneObject.objects": {"line": {"add": {"Image": {}}, "size": [900, 4], "active": false}})json");
    EXPECT_EQ(sample.title->text, "Hello");
    EXPECT_EQ(sample.title->GetTransform().anchorMin, (Vector2{0, 1}));
    EXPECT_EQ(sample.badge->GetGameObject().Parent(), &sample.start->GetGameObject());
    EXPECT_FALSE(sample.icons[1]);
    ASSERT_EQ(sample.pairs.size(), 1U);
    EXPECT_EQ(sample.pairs[0].caption->text, "one");
    EXPECT_EQ(sample.pairs[0].number, 7);
    EXPECT_EQ(sample.numbers, (std::vector<int>{3, 4}));
    EXPECT_EQ(sample.offset, (Vector2{1, 2}));
    EXPECT_EQ(sample.color.r, 0.5f);
    EXPECT_EQ(sample.sceneObject->Get<VerticalLayoutGroup>()->spacing, 9);
    EXPECT_FALSE(sample.sceneObject->Find("line")->Active());
    sample.start->onClick();
    sample.tabs[4]->onClick();
    EXPECT_EQ(sample.story, "start tab2 ");
}

TEST_F(SceneFillerTest, ReferencesToClientClassesShareWhatStandsAbove) {
    Sample& sample = Load(R"(, "row.label.text": "inner", "add": {"Shared": {"value": 5}})");
    EXPECT_EQ(sample.row->label->text, "inner");
    EXPECT_EQ(sample.shared->GetGameObject().Parent(), sample.sceneObject.Get()) << "added after the fields";
}

TEST_F(SceneFillerTest, ReportsEveryMistakeWithItsKey) {
    Load(R"(, "titel.text": "x", "title.colour": 1, "start.onClick": "OnNothing", "badge": "@nobody")");
    const auto isLogged = [this](const std::string& part) {
        return std::ranges::any_of(engine->Log(),
                                   [&](const std::string& line) { return line.find(part) != line.npos; });
    };
    for (const char* part : {"titel", "title.colour", "start.onClick", "OnNothing", "badge", "@nobody"})
        EXPECT_TRUE(isLogged(part)) << part;
}

TEST_F(SceneFillerTest, AllThatIsMadeUpCanBeTouched) {
    Sample& sample = Load(R"(, "tabs": 60)");
    Finger finger(*engine);
    for (const Ref<Button>& tab : sample.tabs) {
        tab->GetGameObject().Add<Image>();
        EXPECT_NO_THROW(finger.Tap(tab->GetGameObject()));
        const Vector2 size = tab->GetTransform().Size();
        EXPECT_GT(std::min(size.x, size.y), 40);
    }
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

    const Row& row = Instantiate(sample.rowTemplate, copy.GetGameObject());
    EXPECT_EQ(row.label->text, "from a template");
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
