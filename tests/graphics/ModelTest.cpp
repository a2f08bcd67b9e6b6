/*
 * Runs the model code on the content folder: sheets of characters and stages become meshes, a
 * stage's ground becomes triangles that must leave the cameras' view open, motion files become
 * layers of states, and the table of character nodes is compared with a rig. The loops over
 * characters and stages take their names from the folder, so one added there is tested without a
 * change here. Bad motion text is added to a Content object that the test itself owns.
 */
#include "engine/drawing/Texture.hpp"
#include "engine/files/Content.hpp"
#include "figures/model/CharacterNode.hpp"
#include "figures/model/ModelMaker.hpp"
#include "figures/model/Motions.hpp"
#include "figures/places/Places.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>

namespace {

/// Software drawing has room for six of them in a frame.
TEST(ModelMaker, MakesEveryCharacterFromItsSheet) {
    // Limits body, face and hair together; the weapon must be made too, but its corners are not
    // counted.
    constexpr std::size_t MOST_CORNERS = 6000;
    const Content content(CONTENT_FOLDER);
    for (const std::string& name : content.NamesIn("characters")) {
        std::size_t corners = 0;
        for (const char* part : {"/body", "/face", "/hair"}) {
            const auto mesh = MakeModel(content, name + part);
            ASSERT_TRUE(mesh) << name << part;
            corners += mesh->VertexCount();
        }
        EXPECT_LT(corners, MOST_CORNERS) << name;
        EXPECT_TRUE(MakeModel(content, name + "/weapon")) << name;
    }
    // A part that a known character lacks gives an empty result, whereas a character that is not
    // there throws.
    EXPECT_FALSE(MakeModel(content, "chr_0001_aki/wings"));
    EXPECT_THROW(MakeModel(content, "nobody/body"), std::runtime_error);
}

TEST(ModelMaker, MakesEveryStageFromItsSheet) {
    constexpr std::size_t MOST_CORNERS = 32000; // what phones draw beside two characters
    const Content content(CONTENT_FOLDER);
    for (const std::string& name : content.NamesIn("stages")) {
        std::size_t corners = 0;
        for (const std::string& part : PartsOfStage(name)) {
            const auto mesh = MakeModel(content, part);
            ASSERT_TRUE(mesh) << part;
            // A part without corners would slip through the limit below, so it fails here.
            EXPECT_GT(mesh->VertexCount(), 0u) << part;
            corners += mesh->VertexCount();
        }
        EXPECT_LT(corners, MOST_CORNERS) << name;
    }
}

/// Whether a point of the triangle lies between a player's camera and his fighter, higher than a knee.
bool IsInTheWay(const std::array<Vector3, 3>& corners) {
    constexpr float KNEE = 0.5f, CAMERA_HEIGHT = 2.2f, ROOM = 1;
    constexpr int STEPS = 12;
    // Discards triangles that lie wholly below the knee or above the camera, which spares them the
    // sampling below.
    const auto [lowest, highest] = std::ranges::minmax(corners, {}, &Vector3::y);
    if (highest.y < KNEE || lowest.y > CAMERA_HEIGHT)
        return false;
    // Samples the triangle on a grid: i and k are twelfths of the way along two of its edges, and
    // i + k <= 12 keeps the point inside. That makes 91 points, corners and edges included. On a
    // large triangle the points lie further apart, so a narrow overlap can fall between them.
    for (int i = 0; i <= STEPS; i++)
        for (int k = 0; i + k <= STEPS; k++) {
            const Vector3 at = corners[0] + (corners[1] - corners[0]) * (static_cast<float>(i) / STEPS) +
                               (corners[2] - corners[0]) * (static_cast<float>(k) / STEPS);
            for (const auto& [camera, fighter] :
                 {std::pair(CAMERA, Vector3{0, 0, 0}), {OTHER_CAMERA, Vector3{0, 0, 8}}}) {
                // Height is left out of both vectors, so the distance is measured on the ground
                // plane; the height is compared separately.
                const Vector3 way{fighter.x - camera.x, 0, fighter.z - camera.z};
                const Vector3 from{at.x - camera.x, 0, at.z - camera.z};
                // How far along the way the nearest point lies, clamped to the stretch from camera
                // to fighter. With way (0, 0, 10) and from (0.5, 0, 4) it is 40 / 100 = 0.4, the
                // nearest point is (0, 0, 4) and the distance 0.5 is less than ROOM.
                const float part = std::clamp(Dot(from, way) / Dot(way, way), 0.0f, 1.0f);
                if (at.y > KNEE && at.y < CAMERA_HEIGHT && (from - way * part).Length() < ROOM)
                    return true;
            }
        }
    return false;
}

TEST(Place, LeavesBothPlayersAClearView) {
    const Content content(CONTENT_FOLDER);
    for (const std::string& name : content.NamesIn("stages")) {
        const auto look = FromJsonText<StageLook>(content.Read("stages/" + name + ".json"));
        const Place place = FindPlace(look.place);
        Site site(look, place.lamps);
        place.ground(site);
        // Reads the mesh through the reference to site, so it has to be called after the ground
        // has been built.
        const auto corner = [&](std::size_t index) {
            return site.mesh.Vertices()[site.mesh.Indices()[index]].position;
        };
        // Three indices in a row make a triangle. The assertion ends the whole test at the first
        // bad one, so later stages go unchecked until it is mended.
        for (std::size_t i = 0; i < site.mesh.Indices().size(); i += 3)
            ASSERT_FALSE(IsInTheWay({corner(i), corner(i + 1), corner(i + 2)}))
                << name << ": " << corner(i).x << ", " << corner(i).y << ", " << corner(i).z;
    }
}

/// Else its bearers would stand in some other motion, inside of their opponents.
TEST(Motions, ThatMakeNoSenseAreAsTheCommonOnes) {
    struct Slip {
        const char *weapon, *right, *wrong;
    };
    for (const auto& [weapon, right, wrong] :
         {Slip{"sword", R"("breath": {"like": "rest")", R"("breath": {"like": "rezt")"},
          Slip{"claws", R"([0.45, "breath"])", R"([0.45, "braeth"])"}}) {
        // Read anew for each slip, so that the first misspelling is gone when the second is tried.
        Content content(CONTENT_FOLDER);
        const std::string path = std::string("motions/") + weapon + ".json";
        std::string text = content.Read(path);
        const std::size_t place = text.find(right);
        // If the motion file is reworded, the test stops here with the weapon's name instead of
        // replacing text at a place that doesn't exist.
        ASSERT_NE(place, text.npos) << weapon;
        content.Add(path, text.replace(place, std::strlen(right), wrong));
        EXPECT_EQ(MakeMotions(content, weapon).layers[0].states[0].name, "idle") << weapon;
    }
}

TEST(CharacterNode, IsWhereTheRigHasIt) {
    const Rig rig(Look::Read(Content(CONTENT_FOLDER), "chr_0001_aki"));
    std::size_t placed = 0;
    for (int id = 0; id < CharacterNode::Num; id++)
        if (const std::string& path = CharacterNode::GetNodePath(id); !path.empty()) {
            // The rig is asked by the last piece of the path: "Base/Waist/g_C_Pelvis" is looked up
            // as "g_C_Pelvis". Without a slash rfind gives npos, and npos + 1 is 0, so the whole
            // path is used.
            EXPECT_EQ(rig.PathOf(path.substr(path.rfind('/') + 1)), path) << CharacterNode::GetNodeName(id);
            placed++;
        }
    // Ids without a path are skipped above; this fails if that was all of them.
    EXPECT_GT(placed, 0u);
    EXPECT_EQ(CharacterNode::GetNodeIdFromPath("Base/Waist/g_C_Pelvis"), CharacterNode::g_C_Pelvis);
    // The beginning of a known path is not enough, the whole of it has to match.
    EXPECT_EQ(CharacterNode::GetNodeIdFromPath("Base/Waist"), CharacterNode::Null);
    EXPECT_EQ(CharacterNode::GetNodeName(CharacterNode::Num), "");
}

}
