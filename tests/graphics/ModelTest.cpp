#include "engine/core/Content.hpp"
#include "engine/drawing/Texture.hpp"
#include "figures/model/CharacterNode.hpp"
#include "figures/model/ModelMaker.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

namespace {

/// Software drawing has room for six of them in a frame.
TEST(ModelMaker, MakesEveryCharacterAndStageFromItsSheet) {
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
    for (const std::string& name : content.NamesIn("stages"))
        EXPECT_TRUE(MakeModel(content, "stages/" + name)) << name;
    EXPECT_FALSE(MakeModel(content, "chr_0001_aki/wings"));
    EXPECT_THROW(MakeModel(content, "nobody/body"), std::runtime_error);
}

TEST(CharacterNode, IsWhereTheRigHasIt) {
    const Rig rig(Look::Read(Content(CONTENT_FOLDER), "chr_0001_aki"));
    std::size_t placed = 0;
    for (int id = 0; id < CharacterNode::Num; id++)
        if (const std::string& path = CharacterNode::GetNodePath(id); !path.empty()) {
            EXPECT_EQ(rig.PathOf(path.substr(path.rfind('/') + 1)), path) << CharacterNode::GetNodeName(id);
            placed++;
        }
    EXPECT_GT(placed, 0u);
    EXPECT_EQ(CharacterNode::GetNodeIdFromPath("Base/Waist/g_C_Pelvis"), CharacterNode::g_C_Pelvis);
    EXPECT_EQ(CharacterNode::GetNodeIdFromPath("Base/Waist"), CharacterNode::Null);
    EXPECT_EQ(CharacterNode::GetNodeName(CharacterNode::Num), "");
}

}
