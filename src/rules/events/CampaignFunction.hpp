#pragma once

#include "engine/core/Component.hpp"
#include "engine/format/DateTime.hpp"

#include <string>
#include <vector>

class TextExpansion;

struct CampaignInfo {
    std::string name; // with what it brings
    DateTime endDate;
};

enum class CampaignCategory { Story, Online, Num };
enum class CampaignGameMode { None = -1, Episode = 0, Event = 2, Rate = 4, Friend = 5, Exp = 8, Train = 9 };

/// The campaigns that run now for this player.
struct CampaignFunction {
    static bool ExistsCampaign(CampaignCategory category) { return !GetCampaignInfo(category).empty(); }
    static std::vector<CampaignInfo> GetCampaignInfo(CampaignCategory category);
    static std::vector<CampaignInfo> GetCampaignInfosStory(std::int32_t storyTopId);
    static std::vector<CampaignInfo> GetCampaignInfosOnline(CampaignGameMode mode);

    /// Shows them one after the other, as long as the component is there. A category has one such display: a new one
    /// ends that before. Either text may be absent.
    static void ShowCampaignNames(Component& component, CampaignCategory category, Ref<TextExpansion> nameText,
                                  Ref<TextExpansion> timeText, std::vector<CampaignInfo> campaignInfos);
    static void HideCampaignNames(CampaignCategory category);
};
