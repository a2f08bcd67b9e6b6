#include "figures/model/CharacterNode.hpp"

#include <algorithm>
#include <array>

namespace {

struct Node {
    std::string name, path;
};

const std::array<Node, CharacterNode::Num> NODES{{
    {"Null", ""},
    {"g_C_Head", "Base/Waist/Stomach/Chest/Neck/Head/g_C_Head"},
    {"g_L_Hand", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/g_L_Hand"},
    {"g_R_Hand", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/g_R_Hand"},
    {"g_L_Foot", "Base/Waist/LLeg1/LLeg2/LFoot/g_L_Foot"},
    {"g_R_Foot", "Base/Waist/RLeg1/RLeg2/RFoot/g_R_Foot"},
    {"g_C_Pelvis", "Base/Waist/g_C_Pelvis"},
    {"g_x_CAM", ""},
    {"g_x_LND", ""},
    {"b_C_Base", "Base"},
    {"b_C_Pelvis", "Base/Waist"},
    {"b_C_Spine1", "Base/Waist/Stomach"},
    {"b_C_Spine2", ""},
    {"b_C_Chest", "Base/Waist/Stomach/Chest"},
    {"b_C_Neck1", "Base/Waist/Stomach/Chest/Neck"},
    {"b_C_Head", "Base/Waist/Stomach/Chest/Neck/Head"},
    {"b_L_Shoulder", "Base/Waist/Stomach/Chest/LShoulder"},
    {"b_L_Arm1", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1"},
    {"b_L_Arm2", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2"},
    {"b_L_ArmRoll", ""},
    {"b_L_Hand", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/LhandRot"},
    {"h_L_Index1", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/LhandRot/LRH/LIndex1"},
    {"h_L_Index2", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/LhandRot/LRH/LIndex1/LIndex2"},
    {"h_L_Index3",
     "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/LhandRot/LRH/LIndex1/LIndex2/LIndex3"},
    {"h_L_Middle1", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/LhandRot/LCH/LMiddle1"},
    {"h_L_Middle2", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/LhandRot/LCH/LMiddle1/LMiddle2"},
    {"h_L_Middle3",
     "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/LhandRot/LCH/LMiddle1/LMiddle2/LMiddle3"},
    {"b_L_Elbow", ""},
    {"b_L_ArmHelper", ""},
    {"b_L_ArmorParts", ""},
    {"b_R_Shoulder", "Base/Waist/Stomach/Chest/RShoulder"},
    {"b_R_Arm1", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1"},
    {"b_R_Arm2", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2"},
    {"b_R_ArmRoll", ""},
    {"b_R_Hand", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/RhandRot"},
    {"h_R_Index1", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/RhandRot/RRH/RIndex1"},
    {"h_R_Index2", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/RhandRot/RRH/RIndex1/RIndex2"},
    {"h_R_Index3",
     "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/RhandRot/RRH/RIndex1/RIndex2/RIndex3"},
    {"h_R_Middle1", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/RhandRot/RCH/RMiddle1"},
    {"h_R_Middle2", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/RhandRot/RCH/RMiddle1/RMiddle2"},
    {"h_R_Middle3",
     "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/RhandRot/RCH/RMiddle1/RMiddle2/RMiddle3"},
    {"b_R_Elbow", ""},
    {"b_R_ArmHelper", ""},
    {"b_R_ArmorParts", ""},
    {"b_L_Leg1", "Base/Waist/LLeg1"},
    {"b_L_Knee", ""},
    {"b_L_Leg2", "Base/Waist/LLeg1/LLeg2"},
    {"b_L_Foot", "Base/Waist/LLeg1/LLeg2/LFoot"},
    {"b_L_Toe", "Base/Waist/LLeg1/LLeg2/LFoot/LToe"},
    {"b_L_LegHelper", ""},
    {"b_R_Leg1", "Base/Waist/RLeg1"},
    {"b_R_Knee", ""},
    {"b_R_Leg2", "Base/Waist/RLeg1/RLeg2"},
    {"b_R_Foot", "Base/Waist/RLeg1/RLeg2/RFoot"},
    {"b_R_Toe", "Base/Waist/RLeg1/RLeg2/RFoot/RToe"},
    {"b_R_LegHelper", ""},
    {"X_T_TAIL5", ""},
    {"X_T_TAIL10", ""},
    {"A_X_SWORD1", ""},
    {"g_L_Weapon", "Base/Waist/Stomach/Chest/LShoulder/LClavicle/LArm1/LArm2/LhandXR/LhandRot/LWeapon"},
    {"g_R_Weapon", "Base/Waist/Stomach/Chest/RShoulder/RClavicle/RArm1/RArm2/RhandXR/RhandRot/RWeapon"},
    {"G_SHOTGUN", ""},
    {"A_X_SWORDA1", ""},
    {"A_X_SWORDB1", ""},
}};

}

std::string CharacterNode::GetNodeName(int nodeId) {
    return nodeId >= 0 && nodeId < Num ? NODES[static_cast<std::size_t>(nodeId)].name : "";
}

const std::string& CharacterNode::GetNodePath(int nodeId) {
    return NODES.at(static_cast<std::size_t>(nodeId)).path;
}

CharacterNode::Id CharacterNode::GetNodeIdFromPath(std::string_view nodePath) {
    const auto found = std::ranges::find_if(NODES, [&](const Node& node) { return nodePath.ends_with(node.name); });
    return found == NODES.end() ? Null : static_cast<Id>(found - NODES.begin());
}
