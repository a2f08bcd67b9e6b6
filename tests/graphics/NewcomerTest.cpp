/*
 * Checks that a character whose sheet the application's own content lacks can still be drawn as a
 * figure and built as a rig, using content that the game is given separately. The test waits for
 * the painted figure first, then makes up the rig and looks for its meshes in the renderer.
 */
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Scenes.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/illustration/Figure.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

namespace {

constexpr const char *NEWCOMER = "chr_0025_zita", *SHEET = "characters/chr_0025_zita.json";

// Gives the newcomer a copy of another character's sheet. The sheet goes in before
// AddCharacterModels, which is handed the content with it.
Content Today() {
    Content content(CONTENT_FOLDER);
    content.Add(SHEET, content.Read("characters/chr_0016_pico.json"));
    AddCharacterModels(content);
    return content;
}

TEST(Newcomer, IsSeenInAppsThatAreOlder) {
    TestGame game(GameTypes(), Today(), GameContent(CONTENT_FOLDER));
    // Without this condition the rest would prove nothing, as the application would know the
    // character already.
    ASSERT_FALSE(game.GetApplication().GetScenes().GetContent().Has(SHEET));

    GameObject& root = game.GoTo("TourLists").GetGameObject();
    auto& figure = root.AddChild("drawn").Add<Figure>();
    figure.sprite = std::string("characters/") + NEWCOMER;
    EXPECT_TRUE(game.RunUntil([&figure] { return figure.IsPainted(); }));

    auto& rig = root.AddChild("modelled").Add<CharacterRig>();
    rig.character = NEWCOMER;
    rig.MadeUp();
    EXPECT_TRUE(CharacterRig::FindNode(rig.GetGameObject(), 1));
    for (const char* const part : {"/body", "/hair", "/face happy", "/weapon"})
        EXPECT_TRUE(game.GetApplication().GetRenderer().Meshes().Get(NEWCOMER + std::string(part))) << part;
    // A fallback that merely logged a complaint would fail here.
    EXPECT_EQ(game.Log(), std::vector<std::string>());
}

}
