#include "engine/device/Device.hpp"
#include "shell/web/WebAddress.hpp"
#include "shell/web/WebViewPopup.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

TEST(HtmlPage, IsReadAsABrowserShowsIt) {
    const std::vector<HtmlPage::Block> page =
        HtmlPage::Parse(R"(<html><title>Rules</title><style>p { color: red }</style>
        <body><!-- <p>old</p> --><h2>Fair  play</h2><P>One &amp; all:<br>be <b>kind</b>.</p>
        <ul><li>see <a class="x" HREF="https://game.test/rules?a=1&amp;b=2">the rules</a></li></ul>
        <p><a href=103>What is new</a> </p>
        <table><tr><th>Monday</th><td>Bells</td></tr><tr><th>Friday</th><td>Kites</td></table><h5>Thanks</h5>to you
        <script>if (1 < 2) go();</script>
        <p>half&#39</p>last&nbsp;words&#160;&#8211; it&#x2019;s &#X1F60A; &#xD800; &#; &#12 <unfinished)")
            .blocks;
    const std::vector<HtmlPage::Block> expected{{"Rules", "", false},
                                                {"Fair play", "", true},
                                                {"One & all:\nbe kind.", "", false},
                                                {"see the rules", "https://game.test/rules?a=1&b=2", false, true},
                                                {"What is new", "103", false, false, true},
                                                {"Monday Bells", "", false},
                                                {"Friday Kites", "", false},
                                                {"Thanks", "", true},
                                                {"to you", "", false},
                                                {"half&#39", "", false},
                                                {"last words – it’s 😊 \uFFFD &#; &#12 <unfinished", "", false}};
    EXPECT_EQ(page, expected);
    EXPECT_TRUE(HtmlPage::Parse("").blocks.empty());
}

TEST(HtmlPage, ReadsCharactersByTheirNames) {
    const auto read = [](const std::string& html) { return HtmlPage::Parse(html).blocks.at(0).text; };
    EXPECT_EQ(read("Les &eacute;toiles d&rsquo;&Agrave;&nbsp;c&ocirc;t&eacute;&hellip; &iexcl;Ma&ntilde;ana!"),
              "Les étoiles d’À côté… ¡Mañana!");
    EXPECT_EQ(read("5&euro; &laquo;x&raquo; &copy; &yuml; &apos; &eacute &none; &; AT&T"),
              "5€ «x» © ÿ ' &eacute &none; &; AT&T");
}

/// As an outside service may send them, on purpose or not.
TEST(HtmlPage, EndlessPagesEnd) {
    std::string page;
    for (int i = 0; i < 5000; i++)
        page += "<p>line";
    EXPECT_EQ(HtmlPage::Parse(page).blocks.size(), 2000u);
    const std::vector<HtmlPage::Block> blocks =
        HtmlPage::Parse("<p>" + std::string(99'990, 'a') + "<p>" + std::string(900'000, 'b') + "<p>c").blocks;
    ASSERT_EQ(blocks.size(), 2u);
    EXPECT_EQ(blocks[1].text, "bbbbbbbbbb");
}

TEST(WebAddress, TellsServersApartAndKeepsValuesWhole) {
    const std::string server = "https://login.test";
    for (const std::string own : {"", "/", "?code=1", "/in?code=1", "#top"})
        EXPECT_TRUE(WebAddress::IsOn(server + own, server)) << own;
    for (const std::string other : {"https://login.test.evil/", "https://login.test:99/", "http://login.test/"})
        EXPECT_FALSE(WebAddress::IsOn(other, server)) << other;
    const std::string value = "a b&c=d#ä%";
    const std::string address = server + "?xcode=1&code=" + WebAddress::Escape(value) + "&state=7#code=8";
    EXPECT_EQ(WebAddress::GetValue(address, "code"), value);
    EXPECT_EQ(WebAddress::GetValue(address, "state"), "7");
    EXPECT_EQ(WebAddress::GetValue(address, "none"), "");
    EXPECT_EQ(WebAddress::GetValue("?code=%4z%z4%4%41", "code"), "%4z%z4%4A") << "only whole escapes are any";
}

TEST(HtmlPage, EachLinkCanBeTapped) {
    const std::vector<HtmlPage::Block> page =
        HtmlPage::Parse("<SCRIPT>go()</SCRIPT><p>Our <a href='terms'>terms</a> and <a href='/privacy'>privacy</a>, "
                        "<a href='#top'>up</a>.</p>")
            .blocks;
    const std::vector<HtmlPage::Block> expected{{"Our terms and", "terms", false}, {"privacy, up.", "/privacy", false}};
    EXPECT_EQ(page, expected);
}

TEST(HtmlPage, LinksLeadOnFromTheirPage) {
    const std::string page = "https://game.test/help/start?lang=en";
    const std::pair<const char*, const char*> cases[] = {{"https://a.test/b", "https://a.test/b"},
                                                         {"javascript:go()", "javascript:go()"},
                                                         {"//a.test/b", "https://a.test/b"},
                                                         {"/rules?at=a/b", "https://game.test/rules?at=a/b"},
                                                         {"rules", "https://game.test/help/rules"},
                                                         {"../rules", "https://game.test/rules"},
                                                         {"?lang=fr", "https://game.test/help/start?lang=fr"}};
    for (const auto& [link, address] : cases)
        EXPECT_EQ(HtmlPage::Follow(link, page), address);
    EXPECT_EQ(HtmlPage::Follow("rules", "https://game.test"), "https://game.test/rules");
    EXPECT_EQ(HtmlPage::Follow("rules", ""), "rules") << "a ready text lies nowhere";
}

class WebTest : public testing::Test {
protected:
    WebTest() {
        game.Speak(Language::English);
        game.GoTo("Home");
    }
    const std::string& BrowserAddress() { return game.GetApplication().GetDevice().browserAddress; }

    SmallGame game;
    Finger finger{game};
};

TEST_F(WebTest, LinksLeadFurtherButOnlyToWebPages) {
    WebViewPopup::OpenCommercialTransaction();
    game.RunSeconds(1);
    EXPECT_TRUE(game.ShowsPart("Nothing in this game is sold"));
    auto& popup = game.TopDialog<WebViewPopup>();
    popup.LoadHTML("<p><a href='https://game.test/help|out'>Help</a></p><p>Plain</p>", "Support");
    game.Run(3);
    EXPECT_TRUE(game.Shows("Support"));
    finger.Tap(game.Find("WebViewPopup/sceneObject/window/view/scroll/content/paragraph(Clone)"));
    EXPECT_EQ(BrowserAddress(), "https://game.test/help");
    popup.OnMessage("mailto:help@game.test");
    game.RunSeconds(0.5);
    EXPECT_TRUE(game.Shows("Plain")) << "the page stays";
    popup.OnMessage("file:///etc/passwd|out");
    popup.OnMessage("https://a.test|b|c");
    EXPECT_EQ(BrowserAddress(), "https://game.test/help");
    int failures = 0;
    popup.LoadURL("javascript:alert(1)", "", {}, Free([&failures] { failures++; }));
    popup.LoadURL("http://127.0.0.1:1/nothing", "", {}, Free([&failures] { failures++; }));
    EXPECT_TRUE(game.RunUntil([&failures] { return failures == 2; }));
    EXPECT_TRUE(game.ShowsPart("can’t be read"));
}

TEST_F(WebTest, TheAddressOfAPageThatDoesntOpenCanBePasted) {
    const std::string page = "https://game.test/terms";
    game.GetApplication().GetDevice().onPageNotOpened(page);
    game.RunSeconds(1);
    EXPECT_TRUE(game.ShowsPart("The page didn’t open"));
    EXPECT_EQ(game.GetApplication().GetDevice().clipboard, page);
}

}
