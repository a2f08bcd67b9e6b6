#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

/// The game's design tables, as loaded last. Each row type reads its own: `story_master::GetData(id)`.
class OriginalMasterData {
public:
    using Group = std::shared_ptr<const void>;

    struct GroupType {
        std::string file;                     // its name, as "StoryGroup"
        Group (*read)(std::string_view text); // for any thread; throws when the text is no such group
    };
    static constexpr std::size_t GROUP_COUNT = 18;

    /// By their positions: the first is BoostGroup, and number 14 SettingGroup.
    static const std::array<GroupType, GROUP_COUNT>& GroupTypes();

    /// Throws when there is no group of this name.
    static std::size_t PositionOf(std::string_view file);

    /// Nothing before the group was loaded.
    const Group& GroupAt(std::size_t position) const { return groups[position]; }

    /// Rows of the old group live on with whoever holds them.
    void Replace(std::size_t position, Group group) { groups[position] = std::move(group); }

private:
    std::array<Group, GROUP_COUNT> groups;
};
