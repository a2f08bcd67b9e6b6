#include "scenes/menu/HelpList.hpp"

#include "data/master/HelpGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "requests/InformationFunction.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/web/WebViewPopup.hpp"

void HelpList::BeforeLoad(Callback loadEvent) {
    SetBack();
    nodes.Show(node, Lines(), [](HelpListNode& row, const Line& line) {
        row.Title->SetText(line.title);
        row.button->AddOnClickEvent(line.open);
    });
    SceneBase::BeforeLoad(std::move(loadEvent));
}

std::vector<HelpList::Line> HelpListFirst::Lines() {
    std::vector<Line> lines;
    for (const help_list_master& chapter : help_list_master::data())
        lines.push_back({NumberedText("HLL_{0:D4}", chapter.help_type_name), Free([type = chapter.help_type_id] {
                             OpenDialog<HelpListSecond>([type](HelpListSecond& pages) { pages.Setting(type); });
                         })});
    return lines;
}

std::vector<HelpList::Line> HelpListSecond::Lines() {
    std::vector<Line> lines;
    for (const help_content_master& page : help_content_master::data())
        if (page.help_type_id == mHelpTypeId) {
            const std::string title = NumberedText("HLC_{0:D4}", page.help_name);
            const std::string text = InformationFunction::WithAddresses(NumberedText("HET_{0:D4}", page.help_detail));
            lines.push_back({title, Free([title, text] {
                                 OpenDialog<WebViewPopup>([=](WebViewPopup& popup) { popup.LoadHTML(text, title); });
                             })});
        }
    return lines;
}
