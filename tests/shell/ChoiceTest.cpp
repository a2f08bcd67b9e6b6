#include "engine/device/Device.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/DialogParts.hpp"
#include "shell/dialogs/FilterPopup.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/dialogs/SortPopup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

/// Dialogs that the player answers with more than a button.
class ChoiceTest : public testing::Test {
protected:
    ChoiceTest() {
        game.Speak(Language::English);
        game.GoTo("Home");
    }
    ~ChoiceTest() override { EXPECT_EQ(game.Log(), std::vector<std::string>{}); }

    template <class T, class Fill>
    T& Open(Fill fill) {
        EXPECT_TRUE(OpenDialog<T>(fill));
        game.RunSeconds(1);
        return game.TopDialog<T>();
    }
    void Tap(const Component& control) {
        finger.Tap(control.GetGameObject());
        game.RunSeconds(1);
    }
    static bool IsOpen() { return static_cast<bool>(PiledScene()); }

    SmallGame game;
    Finger finger{game};
};

TEST_F(ChoiceTest, NameTakesOnlyWhatNamesMayHold) {
    std::string name;
    NameInputDialog& dialog = Open<NameInputDialog>([&name](NameInputDialog& opened) {
        opened.SetupInputText("", "Hint", 10);
        opened.SetupCancelButton("CMN_0107");
        opened.SetupDecideButton("CMN_0133", Free([&name](const std::string& decided) { name = decided; }));
    });
    Tap(*dialog.DecideButton);
    EXPECT_TRUE(IsOpen()) << "there is no name yet";
    const GameObject& field = dialog.TextInputField->GetGameObject();
    for (const auto& [typed, taken] :
         {std::pair{"ElevenChars", "ElevenChar"}, {"a+b", "ab"}, {"ｱｲ", ""}, {"🙂", ""}, {"「a」", "a"}}) {
        finger.Type(field, "");
        finger.Type(field, typed);
        EXPECT_EQ(dialog.TextInputField->GetText(), taken) << typed;
    }
    finger.Type(field, "Max the Gr");
    finger.Tap(field);
    Keyboard& keyboard = game.GetApplication().GetDevice().keyboard;
    keyboard.Select(3, 4);
    keyboard.Type(" at "); // in the middle: what stands behind it stays
    game.Run(1);
    EXPECT_EQ(dialog.TextInputField->GetText(), "Max the Gr");
    keyboard.Select(0, keyboard.Text().size());
    keyboard.Type("アキＡ１ é！");
    game.Run(1);
    finger.Tap(dialog.DecideButton->GetGameObject()); // the keyboard is still open
    game.PressBackKey(0.5);                           // while it closes
    EXPECT_EQ(name, "アキＡ１ é！");
    EXPECT_FALSE(IsOpen());
}

TEST_F(ChoiceTest, LineOfTextIsToldWhileItIsWritten) {
    std::string written;
    InputFieldDialog& dialog = Open<InputFieldDialog>([&written](InputFieldDialog& opened) {
        opened.Setup("Title", "Explanation");
        opened.inputField->Setup("old", Free([&written](const std::string& text) { written = text; }));
        opened.rightButton->Setup("Send", {}, true);
    });
    EXPECT_TRUE(game.Shows("Explanation"));
    EXPECT_FALSE(dialog.leftButton->button->GetGameObject().Active());
    finger.Type(dialog.inputField->inputField->GetGameObject(), "new");
    EXPECT_EQ(written, "new");
    Tap(*dialog.rightButton->button);
    EXPECT_FALSE(IsOpen());
}

TEST_F(ChoiceTest, SortOrderIsTakenOverWhenThePlayerAgrees) {
    std::string story;
    const auto open = [&]() -> SortPopup& {
        return Open<SortPopup>([&story](SortPopup& popup) {
            std::vector<SortItemParam> keys;
            for (int id = 704; id <= 719; id++)
                keys.push_back({id, "CMN_0" + std::to_string(id)});
            popup.Setting(716, SortingType::Ascending, keys, Free([&story](int id, SortingType type) {
                              story += std::to_string(id) + (type == SortingType::Ascending ? "up " : "down ");
                          }));
        });
    };
    open();
    EXPECT_TRUE(game.Shows("Breeze")) << "the chosen key is in sight";
    game.PressBackKey();
    SortPopup& popup = open();
    popup.iconScrollList->SetAnchoredPosition(0);
    game.Run(2);
    for (const Ref<IconBase>& icon : popup.iconScrollList->IconBaseList())
        if (static_cast<SortItem&>(*icon).words->text == "Level")
            Tap(*static_cast<SortItem&>(*icon).button);
    Tap(*popup.sortToggle->offEnactiveButton);
    Tap(*popup.buttons.front());
    EXPECT_EQ(story, "705down ");
}

TEST_F(ChoiceTest, FilterHandsOutAByteForEachGroup) {
    FilterPopup& popup = game.AddObject("filter").Add<FilterPopup>();
    popup.ButtonField.resize(2);
    for (FilterPopup::ButtonGroup& group : popup.ButtonField)
        for (int i = 0; i < 3; i++)
            group.Buttons.emplace_back(&popup.GetGameObject().AddChild("tab").Add<TabButtonExpansion>());
    popup.LoadFlag({0b101});
    popup.BeforeLoad({});
    popup.ButtonField[0].Buttons[0]->OnForceClick();
    popup.ButtonField[1].Buttons[2]->OnForceClick();
    popup.ButtonField[1].Buttons[1]->OnForceClick();
    popup.ButtonField[1].Buttons[1]->OnForceClick();
    EXPECT_EQ(popup.ButtonField[0].flags, 0b100);
    EXPECT_EQ(popup.ButtonField[1].flags, 0b100);
}

TEST_F(ChoiceTest, SomeMessagesMustBeTickedFirst) {
    NoticeMessageDialog& dialog = Open<NoticeMessageDialog>([](NoticeMessageDialog& opened) {
        Zephyk::Api::GetPersonalMessageResponse message;
        message.mustCheckFlag = 1;
        message.messageText = "Read me";
        opened.Setting(message);
    });
    game.PressBackKey();
    Tap(*dialog.buttons.front());
    EXPECT_TRUE(IsOpen() && game.ShowsNow("Read me"));
    finger.Tap(*dialog.checkRoot);
    game.RunSeconds(0.5);
    Tap(*dialog.buttons.front());
    EXPECT_FALSE(IsOpen());
}

TEST_F(ChoiceTest, ConfirmationIsClosedByWhoeverAnswers) {
    int answers = 0;
    const auto open = [&](const Callback& yes) {
        Open<ItemConfirmationDialog>([yes](ItemConfirmationDialog& dialog) {
            dialog.Setup("", "Spend it?", {"Now", "3"}, {"Then", "2"}, false, yes, {});
        });
    };
    open(Free([&answers] { answers++; }));
    Tap(*game.TopDialog<ItemConfirmationDialog>().yesButton);
    EXPECT_EQ(answers, 1);
    EXPECT_TRUE(IsOpen());
    game.PressBackKey();
    EXPECT_FALSE(IsOpen()) << "nobody else would close it";

    SubSelectDialog& choice = Open<SubSelectDialog>([](SubSelectDialog& dialog) {
        dialog.Setting("TIT_0900");
        dialog.SetupButtonText("CMN_0536", "CMN_0537");
    });
    finger.Tap(choice.buttons[1]->GetGameObject());
    game.Run(3);
    EXPECT_EQ(choice.SelectNum(), 1);
    game.RunSeconds(1);
}

}
