#pragma once

#include "data/player/UserUnit.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <memory>

struct story_character_master;

/// The stars of a rank, in the middle of a line: a big one for every third rank, then small ones.
struct RankField {
    Ref<Image> star_, star_mini_;
    FIELDS(star_, star_mini_)

    void Show(std::int32_t rank) const;
};

/// The card that stands for a character on almost every screen.
class NvCharacterIcon : public Component {
public:
    using UnitInfo = Mirror::UserUnit::UnitInfo;

    struct StatusField {
        Ref<Image> ground_;
        Ref<TextExpansion> lable_, number_;
        FIELDS(ground_, lable_, number_)
    };

    Ref<Image> Ground, CharacterIcon, Frame, AttributeIcon;
    Ref<GameObject> PlusMark; // the stronger form of the attribute
    RankField RankIcon;
    std::array<Ref<Image>, 3> SkillIcon; // the attributes of the charge skills A, B and C
    StatusField Status;
    Maybe<CanvasGroup> SpecialIcon; // the character is worth more in the ranking event that runs
    Ref<Image> DiableImg;           // dims the card
    FIELDS(Ground, CharacterIcon, Frame, AttributeIcon, PlusMark, SkillIcon, Status, RankIcon, SpecialIcon, DiableImg)

    void MadeUp();

    /// Nothing is shown for an id below 0. With `isUser`, rank and class are those of the player's character, if he
    /// owns it. The boost count is the class, from 0 on.
    void Setting(std::int32_t id, std::int32_t rank, std::int32_t boostCount, bool isUser, bool isEnemy);
    void Setting(std::int32_t id, bool isUser) { Setting(id, 0, 0, isUser, false); }
    void Setting(const story_character_master& storyCharacter, bool isStray = false);

    // The line below the card
    void ViewLevel(std::int32_t level, bool isUser);
    /// What the character lists are sorted by. A card without a character of the player is dimmed instead.
    void ViewParameter();
    void ViewParameter(const SCharacterParameter& parameter);

    void ViewRank(std::int32_t rank) { RankIcon.Show(rank); }
    void ViewHide(bool isHide);
    void SetActive(bool isActive);
    void Dispose();

private:
    void Show(std::int32_t id, std::int32_t attribute, std::int32_t rank, std::int32_t classIndex,
              bool isStray = false);
    void ShowSkills(const std::array<std::int32_t, 3>& attributes);
    void ShowStatus(const std::string& label, std::int64_t number);

    std::shared_ptr<const UnitInfo> unit; // the player's
};
