/*
 * Checks that the layout after one frame equals one built anew. A tree of layout groups, text and
 * fitters grows at random under one root. Each step changes a few objects, runs a frame, notes
 * where everything lies, rebuilds from the root and compares. The seed fixes the whole sequence,
 * since every choice is drawn from the generator the tree holds.
 */
#include "engine/ui/Layout.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <random>

namespace {

/// Builds and changes nested groups at random. What one frame makes of a change must be what a fresh start makes of it.
class RandomTree {
public:
    // The root goes into objects before the first AddObject, as Any needs at least one entry.
    // Twelve tries may give fewer than twelve objects, because a try that draws a Text as parent
    // adds nothing.
    explicit RandomTree(unsigned seed) : random(seed) {
        root.GetTransform().sizeDelta = {800, 1200};
        objects = {&root};
        root.Add<VerticalLayoutGroup>();
        for (int i = 0; i < 12; i++)
            AddObject();
    }

    void ChangeAndCompare() {
        for (int i = Number(1, 3); i > 0; i--)
            Change(Any());
        engine.Run(1);
        // Copied before the rebuild overwrites it. Both lists skip inactive objects, so i counts
        // the active ones and is no index into objects.
        const std::vector<Rect> settled = Rects();
        Layout::Rebuild(root);
        const std::vector<Rect> fresh = Rects();
        for (std::size_t i = 0; i < settled.size(); i++) {
            EXPECT_NEAR(settled[i].min.x, fresh[i].min.x, 0.01) << i;
            EXPECT_NEAR(settled[i].min.y, fresh[i].min.y, 0.01) << i;
            EXPECT_NEAR(settled[i].size.x, fresh[i].size.x, 0.01) << i;
            EXPECT_NEAR(settled[i].size.y, fresh[i].size.y, 0.01) << i;
        }
    }

private:
    int Number(int low, int high) { return std::uniform_int_distribution(low, high)(random); }
    bool Chance() { return Number(0, 1) == 1; }
    GameObject& Any() { return *objects[static_cast<std::size_t>(Number(0, static_cast<int>(objects.size()) - 1))]; }

    void AddObject() {
        GameObject& parent = Any();
        // Text stays without children, and Move keeps to the same rule.
        if (parent.Get<Text>())
            return;
        GameObject& object = parent.AddChild("object");
        object.GetTransform().sizeDelta = {static_cast<float>(Number(10, 300)), static_cast<float>(Number(10, 300))};
        switch (Number(0, 4)) {
        case 0:
            object.Add<HorizontalLayoutGroup>();
            break;
        case 1:
            object.Add<VerticalLayoutGroup>();
            break;
        case 2:
            object.Add<GridLayoutGroup>().columns = Number(1, 3);
            break;
        case 3:
            object.Add<Text>().text = "some words of text";
            break;
        default:
            object.Add<LayoutElement>();
        }
        if (Chance())
            object.Add<ContentSizeFitter>();
        objects.push_back(&object);
    }

    void Change(GameObject& object) {
        if (object.Get<LineLayoutGroup>())
            ChangeLine(*object.Get<LineLayoutGroup>());
        if (Text* text = object.Get<Text>())
            text->text += Chance() ? " more" : " and more of it";
        if (auto* element = object.Get<LayoutElement>()) {
            // The ranges begin at -1, so negative settings are tried as well as zero.
            element->minWidth = static_cast<float>(Number(-1, 100));
            element->preferredHeight = static_cast<float>(Number(-1, 200));
            element->flexibleWidth = static_cast<float>(Number(-1, 2));
            element->ignoreLayout = Number(0, 5) == 0;
        }
        if (auto* fitter = object.Get<ContentSizeFitter>()) {
            fitter->horizontalFit = static_cast<FitMode>(Number(0, 2));
            fitter->verticalFit = static_cast<FitMode>(Number(0, 2));
        }
        // The root is neither hidden nor moved: the rebuild starts from it, and an inactive root
        // would leave nothing to compare.
        if (&object != &root && Number(0, 3) == 0)
            object.SetActive(!object.Active());
        if (&object != &root && Number(0, 3) == 0)
            Move(object);
        if (Number(0, 3) == 0)
            AddObject();
    }

    void ChangeLine(LineLayoutGroup& line) {
        line.spacing = static_cast<float>(Number(0, 20));
        line.padding.left = static_cast<float>(Number(0, 20));
        line.childAlignment = static_cast<TextAnchor>(Number(0, 8));
        line.childControlWidth = Chance();
        line.childControlHeight = Chance();
        line.childForceExpandWidth = Chance();
        line.childForceExpandHeight = Chance();
        line.reverseArrangement = Chance();
    }

    void Move(GameObject& object) {
        GameObject& parent = Any();
        // Going below one of its own descendants would close a loop. In that case, or when a Text
        // is drawn, the object only becomes the first among its siblings.
        if (!parent.IsBelow(object) && !parent.Get<Text>())
            object.SetParent(parent);
        else
            object.SetSiblingIndex(0);
    }

    std::vector<Rect> Rects() const {
        std::vector<Rect> rects;
        for (const GameObject* object : objects)
            if (object->ActiveInHierarchy())
                rects.push_back({object->GetTransform().LocalPosition().Flat(), object->GetTransform().Size()});
        return rects;
    }

    TestEngine engine;
    std::mt19937 random;
    // Made by engine and so declared after it, as members are initialised in this order.
    GameObject& root = engine.AddObject("root");
    std::vector<GameObject*> objects;
};

TEST(RandomLayout, OneFrameSettlesWhateverChanges) {
    for (unsigned seed = 0; seed < 100; seed++) {
        RandomTree tree(seed);
        // An EXPECT does not end the test, so the first failure stops the steps here. It also
        // holds for later seeds, which then build their tree and take no step.
        for (int step = 0; step < 20 && !testing::Test::HasFailure(); step++) {
            SCOPED_TRACE("seed " + std::to_string(seed) + ", step " + std::to_string(step));
            tree.ChangeAndCompare();
        }
    }
}

}
