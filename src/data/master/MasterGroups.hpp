#pragma once

#include "data/master/AbilityGroup.hpp"
#include "data/master/ArtsGroup.hpp"
#include "data/master/BoostGroup.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/master/EventGroup.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/master/HelpGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/master/LoginBonusGroup.hpp"
#include "data/master/MissionGroup.hpp"
#include "data/master/RankEventGroup.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/master/ShopGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/master/TutorialGroup.hpp"

/// All of them. For whoever treats every table alike; others include the group that they read.
using MasterGroups = std::tuple<BoostGroup, CommonGroup, CharacterGroup, ItemGroup, MissionGroup, AbilityGroup,
                                ArtsGroup, GashaGroup, LoginBonusGroup, StoryGroup, RatingGroup, EventGroup, ShopGroup,
                                HelpGroup, SettingGroup, RankEventGroup, TutorialGroup, DemoGroup>;
